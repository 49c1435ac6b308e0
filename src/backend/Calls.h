#pragma once
#include "foundation/Languages.h"
#include <optional>
#include <string>
#include <vector>

namespace Ordova {
enum class PlayerState;
}
namespace OrdovaNetwork {
struct V2GameOverData;
}

// Everything that the game asks the backend for: each call once, with its path and the types of what is sent
// and what is answered. WebApiConnection::Post sends it; the server's handlers are registered by it. The
// records are only named here: include those that you send or read (protocol/).
namespace OrdovaService {

template <class RequestType, class AnswerType>
struct Call {
    using Request = RequestType;
    using Answer = AnswerType;
    const char *Path;            // below the API's address
    const char *Usual = nullptr; // the text that is always sent, where the request tells nothing
    bool IsDeal = false, NeedsData = false;
};
// A call that costs or brings something. Without an answer, or with one that tells nothing, nobody knows
// whether it was carried out, so it is sent again, by itself, if the backend counts that once.
template <class RequestType, class AnswerType>
struct Deal : Call<RequestType, AnswerType> {
    explicit constexpr Deal(const char *path, const char *usual = nullptr, bool needsData = true)
        : Call<RequestType, AnswerType>{path, usual, true, needsData} {}
};
// One whose success says enough.
template <class RequestType, class AnswerType>
struct PlainDeal : Deal<RequestType, AnswerType> {
    explicit constexpr PlainDeal(const char *path, const char *usual = nullptr)
        : Deal<RequestType, AnswerType>(path, usual, false) {}
};
using Nothing = std::optional<bool>; // null

enum class ChallengeItemType : uint8_t;
enum class LeaderboardType : uint8_t;

struct BeginHighLowGameRequest;
struct BuyEnergyResponse;
struct BuyItemRequest;
struct BuyItemResponse;
struct BuyOfferRequest;
struct BuyOfferResponse;
struct BuyRankRequest;
struct ChallengeCompleteRequest;
struct ChallengeCompleteResponse;
struct ChallengeRewardResponse;
struct ChargeAmountRequest;
struct ChargeAmountResponse;
struct ChatMessageRequest;
struct ChatMessageResponse;
struct CheckRegisteredAccountRequest;
struct CheckRegisteredAccountResponse;
struct ChestRewardResponse;
struct ClaimDailyVipBonusResponse;
struct ClaimObjectiveRewardRequest;
struct ClaimObjectiveRewardResponse;
struct CollectMailBoxRewardRequest;
struct CollectMailBoxRewardResponse;
struct CustomAnalyticsDataRequest;
struct DeleteMailBoxItemRequest;
struct DisconnectRequest;
struct DuelRequestToUser;
struct DuelResponse;
struct DuelResponseRequest;
struct EnergyRefillRequirementsResponse;
struct EquipItemRequest;
struct EquipItemResponse;
struct FriendsRankingData;
struct GameData;
struct GetChestInfoResponse;
struct GetPlayerDetailsRequest;
struct GetPlayerObjectivesResponse;
struct GetUserItemDataRequest;
struct GetUserItemDataResponse;
struct GetUserMailBoxItemsResponse;
struct HighLowGameResponse;
struct LeaderboardResponse;
struct LobbySessionDataRequest;
struct LoginRequest;
struct LoginResponse;
struct LuckySpinRequest;
struct LuckySpinResponse;
struct MatchRequest;
struct MatchResponse;
struct MatchResultRequest;
struct MergeAccountRequest;
struct NewsRequest;
struct NewsResponse;
struct OnlinePlayersRequest;
struct PaymentOriginRequest;
struct PlayHighLowGameRequest;
struct PlayerClaimVipBonusRequestModel;
struct PlayerDetailData;
struct PlayerStatisticsRequest;
struct PlayerStatisticsResponse;
struct PlayerSubscriptionInfoRequestModel;
struct PlayerVipBonusInquiryResponseModel;
struct ProgressInGameObjectiveRequest;
struct PurchasableItemData;
struct PurchaseItemRequest;
struct PurchaseRankResponse;
struct PushNotifRequest;
struct QuitTierRequest;
struct QuitTierResponse;
struct ReferralUserRewardRequest;
struct RenewHighLowGameRequest;
struct RewardResponse;
struct SeasonData;
struct SkipRoundRequest;
struct SkipRoundResponse;
struct TournamentEntryRequest;
struct TournamentEntryResponse;
struct TrophyItemData;
struct TutorialModuleRequest;
struct TutorialModuleResponse;
struct UpdateAutoRechargeRequest;
struct UpdateOfferSeenDataRequest;
struct UpdateProviderVantikRelationRequest;
struct UserData;
struct UserItemData;
struct V2PurchaseItemResponse;
struct VantikRelationRequest;
struct VantikRelationResponse;
struct VideoAdRechargeInfoRequest;
struct VideoAdRechargeInfoResponse;
struct VideoAdRequest;
struct VideoAdResponse;

namespace Calls {
using Text = std::string;

// The account
inline constexpr Call<LoginRequest, LoginResponse> Login{"user/v2login/"};
inline constexpr Call<MergeAccountRequest, LoginResponse> MergeAccount{"user/mergeaccount/"};
inline constexpr Call<CheckRegisteredAccountRequest, CheckRegisteredAccountResponse> IsAccountRegistered{
    "user/isaccountregistered/"};
inline constexpr Call<Text, GameData> GetGameData{"user/getgamedata/", ""};
inline constexpr Call<Text, UserData> GetUserData{"user/getuserdata/", "getuserdata"};
inline constexpr Call<Ordova::PlayerState, Nothing> UpdatePlayerState{"user/updateplayerstate/"};
inline constexpr Call<Ordova::LanguageSetting, Nothing> SetLanguage{"user/setuserlanguagesetting"};
inline constexpr Call<bool, Nothing> UpdateFlagShown{"user/updateflagshown/"};
inline constexpr Call<int, Nothing> SetCamera{"user/setcamerasetting"}; // GameData::LastCameraSetting
inline constexpr Call<Text, Nothing> UserIsRated{"user/userisrated", ""};
inline constexpr Call<PushNotifRequest, Text> UpdatePushNotifId{"user/updatepushnotifid/"};
inline constexpr Deal<std::string, RewardResponse> GetPushNotifReward{"user/getpushnotifreward"};
inline constexpr PlainDeal<ReferralUserRewardRequest, Text> GiveReferralReward{
    "user/givereferraluserreward/"};
inline constexpr Call<TutorialModuleRequest, TutorialModuleResponse> UpdateTutorialState{
    "tutorial/updatetutorialstate"};

// What the backend is told
inline constexpr Call<OnlinePlayersRequest, Text> Ping{"realtime/pingserver/"};
inline constexpr Call<LobbySessionDataRequest, Text> SetLobbySession{"log/setlobbysessiondata/"};
inline constexpr Call<double, Nothing> LogRoomLoadTime{"log/logroomloadtime/"}; // seconds
inline constexpr Call<CustomAnalyticsDataRequest, bool> LogAnalytics{"log/logcustomanalyticsdata"};

// Matches
inline constexpr Deal<MatchRequest, MatchResponse> RegisterMatch{"match/register/"};
inline constexpr Deal<MatchResultRequest, OrdovaNetwork::V2GameOverData> ReportResult{"user/result"};
inline constexpr Call<DisconnectRequest, Text> ReportDisconnect{"user/reportDisconnect"};
inline constexpr Call<Text, Nothing> OpponentTimedOut{"user/timeout/", ""};
inline constexpr Deal<TournamentEntryRequest, TournamentEntryResponse> EnterTier{"tournament/entry"};
inline constexpr Deal<SkipRoundRequest, SkipRoundResponse> SkipRound{"tournament/skipRound"};
inline constexpr PlainDeal<QuitTierRequest, QuitTierResponse> QuitTier{"tournament/quittier"};

// Challenges
inline constexpr Call<ChallengeItemType, ChallengeRewardResponse> GetChallengeRewards{
    "user/getchallengerewarddata/"};
inline constexpr Deal<ChallengeCompleteRequest, ChallengeCompleteResponse> CompleteChallengeStep{
    "user/completechallengestep/"};
inline constexpr Deal<Text, int> ConsumeTicket{"items/consumeticket/", ""}; // answers with those left

// Items. A Text is an item's id unless a text stands beside the path.
inline constexpr Call<GetUserItemDataRequest, GetUserItemDataResponse> GetUserItems{"items/getuseritems"};
inline constexpr Call<Text, std::vector<UserItemData>> GetUserItemData{"items/getuseritemdata/",
                                                                       "getuserdata"};
inline constexpr Call<Text, PurchasableItemData> GetChargedItem{"items/getchargedpurchasableitemdata/"};
inline constexpr Call<EquipItemRequest, EquipItemResponse> EquipItem{"items/equipitem/"};
inline constexpr Call<UpdateOfferSeenDataRequest, bool> UpdateOfferSeen{"items/updateofferseendata"};
inline constexpr Call<Text, GetChestInfoResponse> GetChestInfo{"items/getchestinfo/"};
inline constexpr Deal<Text, ChestRewardResponse> OpenChest{"items/getchestreward/"};
inline constexpr Deal<ChargeAmountRequest, ChargeAmountResponse> SetChargeAmount{"user/setchargeamount/"};
inline constexpr Call<UpdateAutoRechargeRequest, Text> SetAutoRecharge{"shop/setautorecharge"};
inline constexpr PlainDeal<Text, std::vector<UserItemData>> GiveRookiePacks{"user/giverookiepacks", ""};

// The shop
inline constexpr Deal<BuyItemRequest, BuyItemResponse> BuyItem{"shop/buyitem/"};
inline constexpr Deal<BuyOfferRequest, BuyOfferResponse> BuyOffer{"shop/buyoffer/"};
inline constexpr Deal<Nothing, BuyEnergyResponse> BuyEnergy{"shop/buyenergy/"};
inline constexpr Call<Nothing, EnergyRefillRequirementsResponse> GetEnergyPrice{
    "user/energyrefillrequirements/"};
inline constexpr Deal<BuyRankRequest, PurchaseRankResponse> BuyRanks{"shop/buyranks/"};
inline constexpr Deal<PurchaseItemRequest, V2PurchaseItemResponse> PayWithGoogle{"googleservice/pay/"};
inline constexpr Deal<PurchaseItemRequest, V2PurchaseItemResponse> SubscribeWithGoogle{
    "googleservice/subscriptioncheck"};
inline constexpr Deal<PurchaseItemRequest, V2PurchaseItemResponse> PayWithApple{"appleservice/pay/"};
inline constexpr Call<PaymentOriginRequest, Text> SetPaymentOrigin{"user/setpaymentorigin"};
inline constexpr Call<PlayerSubscriptionInfoRequestModel, Text> UpdateSubscription{
    "user/updateplayervipsubscription"};
inline constexpr Deal<VideoAdRequest, VideoAdResponse> RewardVideoAd{"videoad/getvideoadreward/"};
inline constexpr Call<VideoAdRechargeInfoRequest, VideoAdRechargeInfoResponse> GetVideoAdRechargeInfo{
    "videoad/getvideoadrechargeinfo"};

// Rewards
inline constexpr Call<Nothing, PlayerVipBonusInquiryResponseModel> GetVipBonus{"user/getdailybonusreward"};
inline constexpr Deal<PlayerClaimVipBonusRequestModel, ClaimDailyVipBonusResponse> ClaimVipBonus{
    "user/claimplayervipbonus"};
inline constexpr Call<Nothing, std::vector<TrophyItemData>> GetTrophies{"user/gettrophydata"};

// The season and its missions
inline constexpr Call<Text, SeasonData> GetSeason{"vantikpass/getseasondata", ""};
inline constexpr Call<Nothing, GetPlayerObjectivesResponse> GetObjectives{"user/getplayerobjectives"};
inline constexpr PlainDeal<Text, GetPlayerObjectivesResponse> ReplaceObjective{
    "user/replaceuserobjective"}; // by id
inline constexpr Deal<ClaimObjectiveRewardRequest, ClaimObjectiveRewardResponse> ClaimObjective{
    "user/claimobjectivereward"};
inline constexpr Call<ProgressInGameObjectiveRequest, Text> ProgressObjective{
    "user/progressplayerobjective/"};

// Small games
inline constexpr Deal<LuckySpinRequest, LuckySpinResponse> SpinWheel{"minigames/luckyspin"};
inline constexpr Deal<BeginHighLowGameRequest, HighLowGameResponse> BeginHighLow{
    "miniGames/beginhighlowgame/"};
inline constexpr Deal<PlayHighLowGameRequest, HighLowGameResponse> PlayHighLow{"miniGames/playhighlowgame/"};
inline constexpr Deal<Text, HighLowGameResponse> CashOutHighLow{"miniGames/cashouthighlowgame/", "cashout"};
inline constexpr Deal<RenewHighLowGameRequest, HighLowGameResponse> RenewHighLow{
    "miniGames/renewhighlowgame/"};

// Other players
inline constexpr Call<Text, VantikRelationResponse> GetRelations{"vantikrelation/getrelations/", "relation"};
inline constexpr Call<VantikRelationRequest, VantikRelationResponse> UpdateRelation{
    "vantikrelation/updaterelation/"};
inline constexpr Call<UpdateProviderVantikRelationRequest, VantikRelationResponse> FindProviderFriends{
    "vantikrelation/updateprovidervantikrelation/"};
inline constexpr Call<Text, FriendsRankingData> GetFriendsRanking{"vantikrelation/getfriendsranking/",
                                                                  "friendranking"};
inline constexpr Call<ChatMessageRequest, ChatMessageResponse> SendChatMessage{
    "vantikrelation/sendchatmessages/"};
inline constexpr Call<DuelRequestToUser, DuelResponse> RequestDuel{"duel/duelrequest"};
inline constexpr PlainDeal<DuelResponseRequest, MatchResponse> AnswerDuel{"duel/duelresponsefromuser"};
inline constexpr Call<LeaderboardType, LeaderboardResponse> GetLeaderboard{"leaderboard/getleaderboard"};
inline constexpr Call<GetPlayerDetailsRequest, PlayerDetailData> GetPlayerDetails{"user/getplayerdetails"};
inline constexpr Call<PlayerStatisticsRequest, PlayerStatisticsResponse> GetPlayerStatistics{
    "user/getplayerstatistics"};

// Mail and news
inline constexpr Call<Text, GetUserMailBoxItemsResponse> GetMail{"user/getusermailboxitems", ""};
inline constexpr Call<DeleteMailBoxItemRequest, bool> DeleteMail{"user/deletemailboxitem"};
inline constexpr Deal<CollectMailBoxRewardRequest, CollectMailBoxRewardResponse> CollectMailReward{
    "user/collectmailboxreward"};
inline constexpr Call<NewsRequest, NewsResponse> GetNews{"user/getnewsdata"};

} // namespace Calls
} // namespace OrdovaService
