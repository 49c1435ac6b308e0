#pragma once
#include "protocol/live/ShotRecords.h"
#include "table/TableGeometry.h"

// What another device says is looked at before it touches the match: a whole record may still hold what no
// device of this game would send.
namespace Ordova::ReceivedRecords {

// A stroke that a cue can make: on the ball, and no harder than mostPower.
bool IsShot(const OrdovaNetwork::HitBallData &shot, double mostPower);
bool IsPose(const OrdovaNetwork::CueSyncData &pose); // of a cue in the room
bool IsOnTable(Engine::Vector3 place, const TableGeometry &table);

} // namespace Ordova::ReceivedRecords
