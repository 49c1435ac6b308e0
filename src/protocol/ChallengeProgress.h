#pragma once
#include "protocol/RewardData.h"
#include <vector>

// Challenges that a player masters alone, step by step.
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
    uint8_t StepScore = 0; // stars, 1 to 3

    static void List(Engine::RecordFields &fields);
};

// Reports a step that was won. It is also stored while there is no connection.
struct ChallengeCompleteRequest {
    ChallengeItemType Challenge = ChallengeItemType::Practice; // "A"
    int Step = 0;                                              // "C"
    std::string Proof{};                                       // "D": the fingerprint of ProvenText
    uint8_t Stars = 0;                                         // "E"

    // The same on both ends, as is the secret: WebConfig::ChallengeSecret.
    std::string ProvenText(const std::string &userId, const std::string &secret) const;

    static void List(Engine::RecordFields &fields);
};
struct ChallengeCompleteResponse {
    std::vector<OrdovaService::ItemDetailData> ItemDetailData; // the rewards
    int CurrentXp = 0, PreviousXp = 0;

    static void List(Engine::RecordFields &fields);
};

struct ChallengeRewardData {
    int RequiredStarCount = 0; // stars of that challenge
    OrdovaService::ItemDetailData ItemDetailData;

    static void List(Engine::RecordFields &fields);
};
struct ChallengeRewardResponse {
    int UserStarCount = 0;
    std::vector<OrdovaService::ChallengeRewardData> ChallengeRewardData; // in any order

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
