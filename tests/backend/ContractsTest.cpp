#include "backend/PlayerData.h"
#include "engine/storage/Record.h"
#include "protocol/AccountData.h"
#include "protocol/ChallengeProgress.h"
#include "protocol/ChargeData.h"
#include "protocol/ChatData.h"
#include "protocol/ChestData.h"
#include "protocol/ClaimedRewardData.h"
#include "protocol/DuelData.h"
#include "protocol/GameData.h"
#include "protocol/LeaderboardData.h"
#include "protocol/LoginData.h"
#include "protocol/LoginRequest.h"
#include "protocol/MailBoxData.h"
#include "protocol/MatchRequest.h"
#include "protocol/MatchResultRequest.h"
#include "protocol/NewsData.h"
#include "protocol/OfferData.h"
#include "protocol/PlayerDetailData.h"
#include "protocol/PlayerObjectiveData.h"
#include "protocol/UserData.h"
#include "protocol/live/SessionRecords.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <set>
using namespace Ordova;
using namespace OrdovaService;
using Kind = Engine::ValueType::Kind;

namespace {
// A field that was left out of List makes a hole that is too large for the alignment of what follows it. (One
// that fits into such a gap isn't seen.)
void FindHoles(const Engine::ValueType &type, std::set<const Engine::ValueType *> &seen) {
    if (!seen.insert(&type).second) return;
    if (type.Element) FindHoles(*type.Element, seen);
    if (type.Is != Kind::Record) return;
    auto fields = type.Fields.All();
    std::ranges::sort(fields, {}, &Engine::RecordFields::Field::Offset);
    size_t end = 0;
    for (const auto &field : fields) {
        const size_t size = field.Type().Size, aligned = field.Offset | size | 8;
        EXPECT_LT(field.Offset - end, aligned & -aligned) << "before " << field.Name;
        end = field.Offset + size;
        FindHoles(field.Type(), seen);
    }
    EXPECT_LT(type.Size - end, 8u) << "after " << fields.back().Name;
}
template <class... Records>
void FindHoles() {
    std::set<const Engine::ValueType *> seen;
    (FindHoles(Engine::TypeOf<Records>(), seen), ...);
    EXPECT_GT(seen.size(), 100u);
}
} // namespace

TEST(Contracts, ListAllTheirFields) {
    FindHoles<LoginRequest, LoginResponse, UserData, GameData, MatchRequest, MatchResponse,
              MatchResultRequest, DisconnectRequest, OnlinePlayersRequest, MergeAccountRequest,
              CheckRegisteredAccountRequest, LobbySessionDataRequest, PushNotifRequest,
              ReferralUserRewardRequest, TutorialModuleRequest, CustomAnalyticsDataRequest,
              OrdovaNetwork::V2GameOverData, TournamentEntryRequest, TournamentEntryResponse,
              SkipRoundResponse, ChallengeCompleteRequest, ChallengeCompleteResponse, ChallengeRewardResponse,
              BuyItemRequest, BuyItemResponse, BuyOfferRequest, BuyOfferResponse, BuyEnergyResponse,
              EquipItemRequest, EquipItemResponse, ChargeAmountRequest, ChargeAmountResponse,
              UpdateAutoRechargeRequest, GetChestInfoResponse, ChestRewardResponse, PurchaseItemRequest,
              V2PurchaseItemResponse, PaymentOriginRequest, PlayerSubscriptionInfoRequestModel,
              UpdateOfferSeenDataRequest, VideoAdRequest, VideoAdResponse, VideoAdRechargeInfoResponse,
              PlayerVipBonusInquiryResponseModel, ClaimDailyVipBonusResponse, RewardResponse,
              ProgressInGameObjectiveRequest, LuckySpinRequest, LuckySpinResponse, BeginHighLowGameRequest,
              HighLowGameResponse, VantikRelationRequest, VantikRelationResponse,
              UpdateProviderVantikRelationRequest, ChatMessageRequest, ChatMessageResponse,
              ReceivedChatMessageData, DuelRequestToUser, DuelRequestFromUser, DuelResponseRequest,
              GetUserMailBoxItemsResponse, LeaderboardResponse, GetPlayerDetailsRequest, PlayerDetailData,
              PlayerStatisticsRequest, PlayerStatisticsResponse, NewsResponse, LevelUpData, RankUpData>();
}

TEST(Contracts, TravelUnderTheirKeys) {
    EXPECT_EQ(Engine::WriteJson(ChallengeCompleteRequest{ChallengeItemType::Carom, 2, "proof", 3}),
              R"({"A":5,"C":2,"D":"proof","E":3})");
    EXPECT_EQ(Engine::WriteJson(PlayerStatistics{GameType::Carom, {{"Wins", "3"}}}),
              R"({"GameType":2,"StatsData":[{"Key":"Wins","Value":"3"}]})");
    EXPECT_EQ(Engine::WriteJson(BuyRankRequest{3}), R"({"Amount":3})");
    const auto answer = Engine::ReadJson<BuyEnergyResponse>(
        R"({"FinalEnergyCount":5,"FinalChips":5000000000,"FinalGolds":7,"FinalStars":null})");
    ASSERT_TRUE(answer);
    EXPECT_EQ(answer->FinalChips, 5000000000);
    EXPECT_EQ(answer->FinalGolds + answer->FinalEnergyCount, 12);
}

TEST(Contracts, RegionsAreBits) {
    using enum MapRegionType;
    EXPECT_EQ(MapRegionData::EnumListToRegionFlag(128, {WesternEurope, Asia}), 162);
    EXPECT_EQ(MapRegionData::EnumListToRegionFlag(64, {MapRegionType(6)}), 0);
    EXPECT_EQ(MapRegionData::RegionFlagToEnumList(162), (std::vector{Asia, WesternEurope}));
    EXPECT_TRUE(MapRegionData{.MapRegionFlag = 63}.V2_Conquered());
    EXPECT_FALSE(MapRegionData{.MapRegionFlag = 191}.V2_Conquered());
}

TEST(PlayerData, KeepsOneProgressForEachDiscipline) {
    Ordova::PlayerData player;
    EXPECT_EQ(player.GetUserTournamentProgress(GameType::Carom), nullptr);
    player.RemoveUserTournamentProgress(GameType::Carom);
    player.AddOrUpdateUserTournamentProgress({GameType::Snooker, 1, 0, 1});
    player.AddOrUpdateUserTournamentProgress({GameType::Carom, 3, 0, 3});
    player.AddOrUpdateUserTournamentProgress({GameType::Carom, 3, 2, 4});
    player.RemoveUserTournamentProgress(GameType::Snooker);
    ASSERT_EQ(player.UserData->UserTournamentProgressList.size(), 2u);
    EXPECT_EQ(player.GetUserTournamentProgress(GameType::Carom)->CurrentRoundIndex, 2);
    const auto *left = player.GetUserTournamentProgress(GameType::Snooker);
    EXPECT_FALSE(left->CurrentTierIndex || left->CurrentRoundIndex);
    EXPECT_EQ(left->MaxAchievedTierIndex, 1);
}

TEST(PlayerData, CountsStarsInRanks) {
    const auto user = std::make_shared<UserData>();
    user->MatchesWon = 4;
    const Ordova::PlayerData player(user, std::make_shared<LoginData>(), nullptr);
    EXPECT_EQ(player.SessionMatchWonCount, 4);
    for (auto [stars, rank, star] : {std::array{0, 1, 0}, {23, 3, 3}, {30, 4, 0}}) {
        user->UserSeasonProgressData.TotalStarsGained = stars;
        EXPECT_EQ(player.Rank(), rank) << stars;
        EXPECT_EQ(player.Star(), star) << stars;
    }
}

TEST(UserData, FindsBoosterAndTickets) {
    UserData user;
    user.AddTickets(3); // nowhere to put them
    EXPECT_EQ(user.GetUserTicketCount(), 0);
    EXPECT_EQ(user.GetXpBooster(), nullptr);
    const auto own = [&user](ItemClassType itemClass, int boost) {
        user.UserItems.emplace_back().ItemData.ItemClass = itemClass;
        user.UserItems.back().ItemData.XPBoost = boost;
    };
    own(ItemClassType::Booster, 0);
    EXPECT_EQ(user.GetXpBooster(), nullptr);
    own(ItemClassType::CueStick, 50);
    own(ItemClassType::Booster, 25);
    own(ItemClassType::Booster, 10);
    own(ItemClassType::Ticket, 0);
    ASSERT_TRUE(user.GetXpBooster());
    EXPECT_EQ(user.GetXpBooster()->ItemData.XPBoost, 25);
    user.AddTickets(3);
    EXPECT_EQ(user.GetUserTicketCount(), 3);
}
