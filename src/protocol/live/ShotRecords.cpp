#include "protocol/live/ShotRecords.h"
#include <algorithm>

namespace OrdovaNetwork {
namespace {

constexpr double SamePlaceSquared = 1e-10; // square units
constexpr double BigErrorSquared = 1.99;   // beyond what rounding explains
constexpr double SameRotationDot = 0.999999;

double DistanceSquared(Engine::Vector3 a, Engine::Vector3 b) {
    return Engine::LengthSquared(a - b);
}

} // namespace

bool CueSyncData::IsEqualTo(const CueSyncData &other) const {
    return DistanceSquared(Position, other.Position) < SamePlaceSquared &&
           glm::dot(Rotation, other.Rotation) > SameRotationDot;
}

bool TransformData::IsEqualTo(const TransformData &other, bool &bigError) const {
    const double distance = DistanceSquared(Position, other.Position);
    const bool samePlace = distance < SamePlaceSquared;
    const bool equal = ID == other.ID && State == other.State && samePlace;
    bigError = !equal && distance > BigErrorSquared;
    return equal;
}

SyncMismatchType SyncTurnData::IsEqualTo(const SyncTurnData &other) const {
    if (CurrentPlayerID != other.CurrentPlayerID) return SyncMismatchType::DifferentId;
    if (BallArray.size() != other.BallArray.size()) return SyncMismatchType::TransformData;
    for (const TransformData &ball : BallArray) {
        auto twin = std::ranges::find(other.BallArray, ball.ID, &TransformData::ID);
        if (twin == other.BallArray.end()) return SyncMismatchType::TransformData;
        bool bigError;
        if (!ball.IsEqualTo(*twin, bigError))
            return bigError ? SyncMismatchType::BigTransformData : SyncMismatchType::TransformData;
    }
    return SyncMismatchType::OK;
}

} // namespace OrdovaNetwork
