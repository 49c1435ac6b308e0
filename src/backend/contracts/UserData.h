#pragma once
#include "backend/PlayerState.h"
#include "backend/contracts/ItemData.h"
#include "foundation/MatchKinds.h"
#include <cstdint>
#include <vector>

namespace OrdovaService {

enum class ChallengeItemType : uint8_t {
    Practice = 0,
    Kesmor = 1,
    Tundrel = 2,
    Vantik = 3,
    Snooker = 4,
    Carom = 5,
    ThreeCushion = 6,
    VersusAI = 100
};

struct ChallengeProgress { // one step of a challenge
    OrdovaService::ChallengeItemType ChallengeItemType = OrdovaService::ChallengeItemType::Practice;
    int ChallengeStep = 0;
    uint8_t StepScore = 0; // stars
};

struct UserTournamentProgressData { // in one discipline
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    std::optional<uint8_t> CurrentTierIndex, CurrentRoundIndex; // none: not in a tournament
    uint8_t MaxAchievedTierIndex = 0;

    void SetNewProgress(const UserTournamentProgressData &other); // all but the discipline
    void RemoveProgress();                                        // keeps the highest tier
};

// A player, as the backend keeps him: the one on this device, an opponent, a computer's made-up profile or
// the second person at one screen. Lists of later rooms (news, offers, missions, season) join it with them.
struct UserData {
    std::string FacebookId, GoogleId, AppleId;
    std::string UserId;
    std::string Name, Surname, DisplayName; // the last is what other players see
    std::string Locale;
    int XP = 0;
    int64_t Chips = 0, Gold = 0;
    double Elo = 0, MatchMakingElo = 0;
    std::vector<UserItemData> UserItems;
    std::optional<OrdovaService::DivisionData> DivisionData;
    std::string SignupRef;
    std::optional<DateTime> SignupDate;
    int TimeZone = 0; // hours from UTC
    std::string Currency;
    Ordova::PlayerState LastPlayerState = Ordova::PlayerState::Loading;
    bool Silent = false; // the player's chat isn't sent
    std::optional<Ordova::GameType> GameType;
    std::string ImageUrl;
    std::vector<float> QuestProgress;
    std::string Location; // country code, for the flag
    bool FlagShown = false;
    int RoomId = 0; // the table's surroundings that the player chose
    int LanguageSetting = 0;
    int MatchesWon = 0;
    std::vector<OrdovaService::ChallengeProgress> ChallengeProgress;
    std::vector<UserTournamentProgressData> UserTournamentProgressList; // one a discipline at most
    std::optional<Guid> LastPlayedPlayer;
    bool IsTutorialSkipped = false;
    std::string ShortId; // typed to add a friend
    int EnergyCount = 0;
    bool IsVipPlayer = false;

    static constexpr int MaxLevel = 245;

    static int GetLevel(int xp);
    int GetLevel() const { return GetLevel(XP); }
    // Also how far into the level (0..1), and the experience at which the next one begins.
    static int GetLevel(float &percentage, int &nextLevelXP, int xp);

    int GetUserTicketCount() const;
    void SetUserTicketCount(int count); // nothing without a ticket item
    void AddTickets(int count) { SetUserTicketCount(GetUserTicketCount() + count); }
};

} // namespace OrdovaService
