#pragma once
#include "engine/math/Math.h"
#include "protocol/live/WireTypes.h"
#include <string>
#include <vector>

// What one shot and its outcome are made of: the strike, the cue's pose, the balls at rest, the next turn.
// Places are world positions in units of the simulated table.
namespace OrdovaNetwork {

struct HitBallData {
    Engine::Vector3 ForceDirection{0}; // where the cue drives the cue ball
    Engine::Vector3 ForcePosition{0};  // the struck point on the ball; off centre gives spin
    double CuePower = 0;
};

struct HitBallInfoData { // the last shot of a session; travels when a player comes back
    HitBallData Shot;
    std::string PlayerId; // who played it
    int HitCount = 0;     // the session's shots, both players' together
};

// The aim as it stands, shown to the player who waits.
struct CueSyncData {
    Engine::Vector3 Position{0};
    Engine::Quaternion Rotation = Engine::NoRotation;
    double Power = 0;
    Engine::Vector2 SpinPos{0};

    bool IsEqualTo(const CueSyncData &other) const; // by pose only: power and spin aren't compared
};

struct TransformData { // one ball
    int ID = 0;
    BallState State = BallState::OnTable;
    Engine::Vector3 Position{0};
    Engine::Quaternion Rotation = Engine::NoRotation;

    // By number, state and place. bigError: the places are so far apart that no rounding explains it.
    bool IsEqualTo(const TransformData &other, bool &bigError) const;
};

struct TurnStartData {
    int TurnNumber = 0;
    ClientType CurrentPlayer = ClientType::Undefined;

    bool operator==(const TurnStartData &) const = default;
};

struct SyncTurnData { // every ball of the table, in the table's order
    std::string CurrentPlayerID;
    std::vector<TransformData> BallArray;

    SyncMismatchType IsEqualTo(const SyncTurnData &other) const;
};

// The server's word on where a match stands, after a reconnection or a mismatch.
struct ResetSyncData {
    std::string CurrentPlayerID;
    std::vector<TransformData> BallArray;
    int CurrentPlayerScore = 0;
    int OtherPlayerScore = 0;
    int TurnNumber = 0;
    int CurrentGameState = 0; // states of the match's state machine
    int PreviousGameState = 0;
    bool SyncSent = false;
};

} // namespace OrdovaNetwork
