#pragma once
#include "foundation/Languages.h"
#include "foundation/MatchKinds.h"
#include "protocol/ItemData.h"
#include "protocol/LeagueData.h"
#include "protocol/MapRegionData.h"
#include "protocol/PlayerState.h"
#include "protocol/UserSeasonProgressData.h"
#include <map>

namespace OrdovaService {
struct ChallengeProgress;
struct ItemDetailData;
struct NewsItemData;
struct OfferData;
struct PlayerObjectiveData;
struct TrophyItemData;
struct UserTournamentProgressData;

enum class TutorialState { // may be combined
    None = 0,
    Completed = 1,
    SkippedAll = 2,
    Module1 = 4,
    Module2 = 8,
    Module3 = 16,
    Module4 = 32,
    Module5 = 64,
    Module6 = 128
};
constexpr int AllTutorialModules = 252; // what a new player has before him
enum class ScreenHasNewItemStatus { Shop, Equipment, Chests, Promotions, Gold, Chips };

// A player, as the backend keeps him: the one on this device, an opponent, a computer's made-up profile or
// the second person at one screen. Include the records of the lists that you read: they are only named here.
struct UserData {
    std::string FacebookId, GoogleId, AppleId;
    std::string UserId;
    std::string ShortId;                    // typed to add a friend
    std::string Name, Surname, DisplayName; // the last is what other players see
    std::string Locale;                     // "tr_TR"
    std::string Location;                   // country, for the flag
    bool FlagShown = false;
    std::string ImageUrl;
    Ordova::LanguageSetting LanguageSetting = Ordova::LanguageSetting::English;
    int TimeZone = 0; // hours from UTC
    std::string Currency;
    std::string SignupRef;
    std::optional<DateTime> SignupDate;

    int XP = 0;
    int64_t Chips = 0, Gold = 0;
    double Elo = 0, MatchMakingElo = 0;
    std::optional<OrdovaService::DivisionData> DivisionData;
    int EnergyCount = 0;
    bool IsVipPlayer = false;
    std::vector<UserItemData> UserItems;
    int MatchesWon = 0;
    int RoomId = 0; // the table's surroundings that the player chose

    std::vector<TrophyItemData> EarnedTrophies;  // since the lobby showed the last
    std::vector<ItemDetailData> RewardItems;     // to be shown after the login
    std::vector<ItemDetailData> ExpiredItemList; // since the last login
    std::optional<int> RankedPacketWinCount;
    std::vector<float> QuestProgress;
    std::vector<OrdovaService::ChallengeProgress> ChallengeProgress;
    std::vector<UserTournamentProgressData> UserTournamentProgressList; // one a discipline at most
    std::vector<PlayerObjectiveData> UserObjectiveList;                 // missions
    OrdovaService::UserSeasonProgressData UserSeasonProgressData;
    OrdovaService::MapRegionData MapRegionData;
    OrdovaService::MapRegionType MapRegionType = OrdovaService::MapRegionType::Africa;
    Ordova::PlayerState LastPlayerState = Ordova::PlayerState::Loading;
    OrdovaService::TutorialState TutorialState = OrdovaService::TutorialState::None;
    bool IsTutorialSkipped = false;

    std::optional<Ordova::GameType> GameType;
    std::optional<Guid> LastPlayedPlayer;
    std::optional<int> BotMatchForceChance; // percent
    bool WaitingOpponent = false;
    bool Silent = false; // the player's chat isn't sent

    std::vector<NewsItemData> NewsData;
    std::optional<DateTime> LastNewsSeenDate;
    int UnreadMailBoxItemCount = 0;
    std::vector<OfferData> LobbyOffers;
    std::optional<bool> ShouldNewUserOfferAdded;
    std::map<std::string, bool> ScreenHasNewItemStatusDictionary; // by the names of ScreenHasNewItemStatus
    bool IsRateUsProposalActive = false;
    bool PaymentTestUser = false; // pays no real money

    UserData();
    UserData(const UserData &);
    UserData(UserData &&);
    UserData &operator=(const UserData &);
    UserData &operator=(UserData &&);
    ~UserData();

    static constexpr int MaxLevel = 245;

    static int GetLevel(int xp);
    int GetLevel() const { return GetLevel(XP); }
    // Also how far into the level (0..1), and the experience at which the next one begins.
    static int GetLevel(float &percentage, int &nextLevelXP, int xp);

    const UserItemData *GetXpBooster() const; // the strongest that the player has; nullptr: none

    // The best result of each step counts. False: there was one as good.
    bool AddChallengeProgress(const OrdovaService::ChallengeProgress &step);

    // Tickets are an item that each player owns. Without it, nothing is changed.
    int GetUserTicketCount() const;
    void SetUserTicketCount(int count);
    void AddTickets(int count) { SetUserTicketCount(GetUserTicketCount() + count); }

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
