#include "challenges/Tournaments.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/MatchKinds.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"
#include <algorithm>

namespace Ordova::Tournaments {

std::vector<Tier> ArenasOf(const OrdovaService::LoginData &login, GameType gameType) {
    std::vector<Tier> arenas;
    std::ranges::copy_if(login.TournamentTierData, std::back_inserter(arenas), [gameType](const Tier &tier) {
        return tier.IsEnabled && tier.GameType == gameType;
    });
    std::ranges::stable_sort(arenas, {}, &Tier::ViewIndex);
    return arenas;
}

const Tier *TierOf(const OrdovaService::LoginData &login, int tierIndex) {
    const auto found = std::ranges::find(login.TournamentTierData, tierIndex, &Tier::TierIndex);
    return found == login.TournamentTierData.end() ? nullptr : &*found;
}

std::vector<Round> RoundsOf(const Tier &tier) {
    std::vector<Round> rounds = tier.Rounds;
    std::ranges::sort(rounds, {}, &Round::RoundIndex);
    return rounds;
}

bool IsUnlocked(const Tier &tier, const Progress *progress, int level) {
    return (progress ? progress->MaxAchievedTierIndex : 0) >= tier.ViewIndex &&
           level >= tier.LevelRequirement;
}
int EntryFee(const Tier &tier) {
    return tier.EntryPriceType == PriceType::Gold ? tier.EntryGoldFee : tier.EntryChipFee;
}
int Prize(const Tier &tier) {
    int sum = 0;
    for (const Round &round : tier.Rounds) sum += round.RoundReward;
    return sum;
}
int64_t Balance(const OrdovaService::UserData &user, PriceType currency) {
    return currency == PriceType::Gold ? user.Gold : user.Chips;
}

StepState StateOf(int round, std::optional<int> currentRound) {
    const int current = currentRound.value_or(-1);
    if (round == current) return StepState::CurrentStep;
    if (round == current + 1) return StepState::NextStep;
    return round < current ? StepState::CompletedStep : StepState::LockedStep;
}

bool IsSkipped(int round, const Progress &progress) {
    return std::ranges::count(progress.SkippedRounds, round) > 0;
}

std::string NameOf(const Tier &tier) { // without one of its own, that of the same place in all disciplines
    const std::string key = "ID_TierName" + std::to_string(tier.TierIndex), name = Say(key);
    return name == key ? Say("ID_TierName" + std::to_string(tier.ViewIndex)) : name;
}
std::string ArenaName(const Tier &tier) {
    return FormatText(Say("ID_XArena"), NameOf(tier));
}

std::string PictureOf(const Tier &tier) {
    static constexpr const char *names[] = {"harbour", "station", "market", "bridge", "theatre",
                                            "garden",  "castle",  "palace", "summit", "crown"};
    const char *table = "pool";
    if (IsSnooker(tier.GameType)) table = "snooker";
    if (IsPocketless(tier.GameType)) table = "carom";
    const char *place = names[size_t(std::clamp<int>(tier.ViewIndex, 0, std::size(names) - 1))];
    return std::string("arenas/") + place + ".jpg+arenas/table-" + table + ".png";
}

} // namespace Ordova::Tournaments
