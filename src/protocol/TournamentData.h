#pragma once
#include "foundation/BackendTypes.h"
#include "foundation/MatchKinds.h"
#include "protocol/Basics.h"
#include <optional>
#include <vector>

// The ranked road: each discipline has tiers, and each tier rounds to win one after the other.
namespace OrdovaService {

struct TournamentRoundData {
    int RoundIndex = 0;
    Ordova::PriceType RoundRewardPriceType = Ordova::PriceType::Chip;
    int RoundReward = 0;
    Ordova::PriceType SkipPriceType = Ordova::PriceType::Gold;
    int SkipAmount = 0; // price of passing the round without a match
    Ordova::PriceType ContinuePriceType = Ordova::PriceType::Gold;
    int ContinueAmount = 0;
    std::optional<Guid> ShopDefinitionIdReward; // an item that the round gives as well

    static void List(Engine::RecordFields &fields);
};

struct TournamentTierData {
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    Ordova::Publisher Publisher = Ordova::Publisher::Quistel;
    Ordova::PriceType EntryPriceType = Ordova::PriceType::Chip;
    int TierIndex = 0; // no other tier of any discipline has it
    int EntryGoldFee = 0, EntryChipFee = 0;
    bool IsEnabled = false;
    int ViewIndex = 0; // tiers are shown in this order
    int LevelRequirement = 0;
    std::vector<TournamentRoundData> Rounds;

    static void List(Engine::RecordFields &fields);
};

struct UserTournamentProgressData { // of one player in one discipline
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    std::optional<int> CurrentTierIndex, CurrentRoundIndex; // none: not in a tournament
    std::vector<int> SkippedRounds{};                       // of this tier: passed without a match or prize
    int MaxAchievedTierIndex = 0;                           // decides which tiers are open

    void SetNewProgress(const UserTournamentProgressData &other); // all but the discipline
    void RemoveProgress();                                        // keeps the highest tier
    static void List(Engine::RecordFields &fields);
};

struct TournamentEntryRequest {
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    int TierIndex = 0;

    static void List(Engine::RecordFields &fields);
};
struct TournamentEntryResponse {
    std::optional<int> SpentChips, SpentGolds; // to be taken off the balances
    UserTournamentProgressData UserProgress;

    static void List(Engine::RecordFields &fields);
};

struct SkipRoundRequest {
    Ordova::GameType GameType = Ordova::GameType::EightBall;

    static void List(Engine::RecordFields &fields);
};
struct SkipRoundResponse {
    int64_t FinalChips = 0, FinalGolds = 0; // the new balances
    UserTournamentProgressData UserProgress;

    static void List(Engine::RecordFields &fields);
};

struct QuitTierRequest {
    Ordova::GameType GameType = Ordova::GameType::EightBall;

    static void List(Engine::RecordFields &fields);
};
struct QuitTierResponse {
    UserTournamentProgressData UserProgress;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
