#pragma once
#include "foundation/MatchKinds.h"
#include "protocol/ObjectiveType.h"
#include "protocol/TransactionData.h"
#include <optional>
#include <vector>

// Missions: what a player is asked to do for stars.
namespace OrdovaService {

enum class VantikPassType : uint8_t { NotSpecified = 0, FreePass = 1, VantikPass = 2 };
enum class ObjectiveState : uint8_t { InProgress = 0, Completed = 1, Claimed = 2, Replaced = 3 };
enum class ObjectiveDifficulty : uint8_t { Easy = 1, Medium = 2, Hard = 3 };

struct PlayerObjectiveData {
    std::string Id;
    ObjectiveType Type = ObjectiveType::None;
    int Progress = 0, ProgressGoal = 0;
    ObjectiveState State = ObjectiveState::InProgress; // Completed: the reward may be claimed
    DateTime ExpireDate;
    std::string Description; // text key
    int RewardValue = 0;     // stars
    VantikPassType VantikPassObjectiveType = VantikPassType::FreePass;
    std::string ImageName;
    ObjectiveDifficulty Difficulty = ObjectiveDifficulty::Easy;

    bool IsOpen(bool hasPass) const {
        return hasPass || VantikPassObjectiveType != VantikPassType::VantikPass;
    }
    static void List(Engine::RecordFields &fields);
};

struct GetPlayerObjectivesResponse {
    std::vector<PlayerObjectiveData> Objectives;

    static void List(Engine::RecordFields &fields);
};

struct ClaimObjectiveRewardRequest {
    std::string UserObjectiveId;

    static void List(Engine::RecordFields &fields);
};
struct ClaimObjectiveRewardResponse : StarTransactionResponse {};

struct ProgressInGameObjectiveRequest { // one step, counted on the device
    std::optional<Ordova::GameType> GameType;
    OrdovaService::ObjectiveType ObjectiveType = OrdovaService::ObjectiveType::None;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
