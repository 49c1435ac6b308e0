#include "server/Videos.h"
#include "protocol/GameData.h"
#include "server/Matches.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>

// Videos that are rewarded when they were watched.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::PriceType;
using Ordova::VideoAdType;
using std::chrono::days;
using std::chrono::floor;

namespace {
struct WatchedVideos {
    static constexpr const char *Kind = "WatchedVideos"; // owner: the player

    struct Use {
        VideoAdType Type = VideoAdType::Lobby;
        int Count = 0; // on the day of the last one
        DateTime Last;
        static void List(Engine::RecordFields &fields) { fields.Add<&Use::Type, &Use::Count, &Use::Last>(); }
    };
    std::vector<Use> Uses;
    static void List(Engine::RecordFields &fields) { fields.Add<&WatchedVideos::Uses>(); }

    Use &Of(VideoAdType type) {
        const auto use = std::ranges::find(Uses, type, &Use::Type);
        return use != Uses.end() ? *use : Uses.emplace_back(Use{type, 0, {}});
    }
};

// What the last match brought or cost: a video gives it once more, or a part of it back.
struct LastMatch {
    static constexpr const char *Kind = "LastMatch"; // owner: the player

    int64_t Chips = 0, Gold = 0;      // won
    int64_t ChipFee = 0, GoldFee = 0; // of the arena in which he lost his round
    static void List(Engine::RecordFields &fields) {
        fields.Add<&LastMatch::Chips, &LastMatch::Gold, &LastMatch::ChipFee, &LastMatch::GoldFee>();
    }
};

const VideoAdData &RulesOf(Visit &visit, VideoAdType type) {
    const auto &all = visit.TheWorld().Catalogue.VideoAds;
    const auto rules = std::ranges::find(all, type, &VideoAdData::Type);
    if (rules == all.end()) throw Refused{ResponseCode::InvalidVideoType};
    return *rules;
}
DateTime ReadyAt(const VideoAdData &rules, const WatchedVideos::Use &use, DateTime now) {
    return use.Last > now ? now : use.Last + std::chrono::seconds(rules.Cooldown); // the clock was ahead
}
int CountToday(const Account &player, const WatchedVideos::Use &use, DateTime now) {
    return player.DayOf(use.Last) == player.DayOf(now) ? use.Count : 0;
}

// How often and when he may watch each. What is used up comes back with the next day.
std::vector<UserVideoAdsData> TellCounts(Visit &visit, const Account &player) {
    std::vector<UserVideoAdsData> counts;
    auto &watched = visit.Of<WatchedVideos>(player.User.UserId);
    for (const VideoAdData &rules : visit.TheWorld().Catalogue.VideoAds) {
        const auto use = std::ranges::find(watched.Uses, rules.Type, &WatchedVideos::Use::Type);
        UserVideoAdsData &count = counts.emplace_back();
        count.AdType = rules.Type;
        count.VideoAdLimitType = rules.Cooldown ? VideoAdLimitType::Periodic : VideoAdLimitType::Numerable;
        count.CountRemaining = rules.DailyLimit;
        if (use == watched.Uses.end()) continue;
        count.CountRemaining -= CountToday(player, *use, visit.Now());
        count.CoolsDownAt =
            count.CountRemaining > 0 ? ReadyAt(rules, *use, visit.Now()) : player.EndOfDay(visit.Now());
    }
    return counts;
}

// ---- What they are rewarded with ----

void RewardMatch(Visit &visit, Account &player, VideoAdType type, float value) {
    LastMatch &last = visit.Mine<LastMatch>();
    const bool won = type == VideoAdType::MultiplyMatchRewards;
    const float share = won ? value - 1 : value;
    int64_t &chips = won ? last.Chips : last.ChipFee, &gold = won ? last.Gold : last.GoldFee;
    if (!chips && !gold) throw Refused{ResponseCode::NotAllowed};
    player.Gain(PriceType::Chip, int64_t(double(std::exchange(chips, 0)) * share));
    player.Gain(PriceType::Gold, int64_t(double(std::exchange(gold, 0)) * share));
}

void Recharge(Account &player, const std::optional<Guid> &itemId, int charges) {
    const auto item = std::ranges::find_if(player.User.UserItems, [&](const UserItemData &owned) {
        return owned.ItemData.ItemId == itemId &&
               owned.ItemData.ItemType.ShopItemType == ShopItemType::Charged;
    });
    if (item == player.User.UserItems.end()) throw Refused{ResponseCode::RecordNotFound};
    item->Amount = std::min(item->Amount + charges, item->ItemData.ItemType.ItemValue);
}

void Reward(Visit &visit, const VideoAdRequest &request, float value) {
    Account &player = visit.Player();
    using enum VideoAdType;
    switch (request.Type) {
    case ContinueChallenge:
    case HighLowGame:
    case LuckySpin: throw Refused{ResponseCode::InvalidVideoType}; // asked for by the calls of these games
    case MultiplyMatchRewards:
    case RecoverTournamentEntry: return RewardMatch(visit, player, request.Type, value);
    case RechargeItem: return Recharge(player, request.ItemId, int(value));
    case RechargeEnergy:
        if (player.User.EnergyCount >= player.EnergyCapacity()) throw Refused{ResponseCode::NotAllowed};
        player.User.EnergyCount += int(value);
        return;
    default: player.Gain(PriceType::Chip, int64_t(value));
    }
}

// ---- Calls ----

VideoAdResponse GetVideoAdReward(Visit &visit, const VideoAdRequest &request) {
    CountVideo(visit, request.Type);
    Reward(visit, request, RulesOf(visit, request.Type).Value);
    return {visit.Player().Balances(), request.Type, TellCounts(visit, visit.Player())};
}

VideoAdRechargeInfoResponse GetRechargeInfo(Visit &visit, const VideoAdRechargeInfoRequest &request) {
    VideoAdRechargeInfoResponse answer;
    const int charges = int(RulesOf(visit, VideoAdType::RechargeItem).Value);
    for (const Guid &itemId : request.ItemIds) answer.RechargeAmounts[itemId] = charges;
    return answer;
}

void FillGame(Visit &visit, Account &account, GameData &game) {
    game.UserVideoAdsData = TellCounts(visit, account);
}

void RememberMatch(Visit &visit, Account &account, MatchOutcome &outcome) {
    LastMatch last;
    if (!outcome.ForNothing)
        for (const auto &reward : outcome.Rewards)
            (reward.Currency == PriceType::Gold ? last.Gold : last.Chips) += reward.Amount;
    const TournamentTierData *tier =
        outcome.TierIndex && !outcome.Won ? visit.TheWorld().Catalogue.FindTier(*outcome.TierIndex) : nullptr;
    if (tier)
        (tier->EntryPriceType == PriceType::Gold ? last.GoldFee : last.ChipFee) =
            tier->EntryPriceType == PriceType::Gold ? tier->EntryGoldFee : tier->EntryChipFee;
    visit.Of<LastMatch>(account.User.UserId) = last;
}
} // namespace

void CountVideo(Visit &visit, VideoAdType type) {
    const VideoAdData &rules = RulesOf(visit, type);
    auto &use = visit.Mine<WatchedVideos>().Of(type);
    const int count = CountToday(visit.Player(), use, visit.Now());
    if (count >= rules.DailyLimit) throw Refused{ResponseCode::DailyLimitExceeded};
    if (visit.Now() < ReadyAt(rules, use, visit.Now()) - UserVideoAdsData::HeadStart(type))
        throw Refused{ResponseCode::RewardCooldownIsNotDone};
    use.Count = count + 1;
    use.Last = visit.Now();
}

void OpenVideos(Answers &answers) {
    answers.On(Calls::RewardVideoAd, &GetVideoAdReward);
    answers.On(Calls::GetVideoAdRechargeInfo, &GetRechargeInfo);
    answers.Fill<GameData>(&FillGame);
    answers.Fill<MatchOutcome>(&RememberMatch);
}

} // namespace OrdovaServer
