#pragma once
#include "engine/math/Math.h"
#include "protocol/live/WireTypes.h"

namespace Ordova {
using OrdovaNetwork::BallState;

// Where a ball lies, how it is turned, and whether it is on the table: what V2Ball::Sync brings about.
struct SyncData {
    Engine::Vector3 Position{0};
    Engine::Quaternion Rotation = Engine::NoRotation;
    BallState State = BallState::OnTable;
};

} // namespace Ordova
