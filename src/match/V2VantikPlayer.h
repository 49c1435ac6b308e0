#pragma once
#include "backend/V2ItemStatData.h"
#include "engine/core/Ref.h"
#include "match/Forward.h"
#include "protocol/Basics.h"
#include "protocol/live/SessionRecords.h"
#include <memory>
#include <string>
#include <vector>

namespace OrdovaService {
struct UserData;
struct UserItemData;
} // namespace OrdovaService

namespace Ordova {

// One of the players of a match: the user behind it, its seat, who controls it, its counters and what its
// equipment is worth. The judges own the meaning of the counters.
class V2VantikPlayer {
public:
    enum class PlayerControllerType {
        Player = 0,         // a person, here or at the other device
        AIFromDatabase = 1, // the computer under a real player's name
        AI = 2
    };
    static constexpr int RookieBelowLevel = 4;

    const PlayerControllerType Type;
    const OrdovaNetwork::ClientType PlayerType; // the seat
    const std::shared_ptr<OrdovaService::UserData> VantikUserData;
    const int Level;
    const bool IsRookie; // plays with a longer clock

    OrdovaNetwork::EightBallType PocketedBallType =
        OrdovaNetwork::EightBallType::None; // the group in eight-ball
    OrdovaNetwork::CaromBallType CaromBall = OrdovaNetwork::CaromBallType::None;
    OrdovaNetwork::PlayerGameResultType PlayerGameResult = OrdovaNetwork::PlayerGameResultType::NoResult;
    Engine::Ref<V2CueBall> PlayerCueBall;
    int Points = 0;
    int StreakPoints = 0; // of the running break
    int CueTurnCount = 0; // innings
    int ConsecutiveFoulCount = 0;
    V2ItemStatData PlayerItemStatData;

    V2VantikPlayer(std::shared_ptr<OrdovaService::UserData> userData, OrdovaNetwork::ClientType playerType,
                   PlayerControllerType type);

    const std::string &PlayerId() const;
    std::string Name() const; // the display name, if there is one, as it may be shown
    std::string DivisionName() const;
    float LevelPercentage() const;        // of the way to the next level, 0 to 1
    double TurnTime(GameType game) const; // seconds
    const OrdovaService::UserItemData *GetEquippedCueItem() const;

    // "Solids" and "solid" in the player's language; empty without a group.
    std::string GetBallTypePlural(bool toUpper) const;
    std::string GetBallTypeSingularString(bool toUpper) const;

    void UpdatePlayerStatData();                                      // after the user's items changed
    void UpdateUserItem(const OrdovaNetwork::SessionItemData &items); // as the game server has them now
};

} // namespace Ordova
