#pragma once
#include "engine/math/Math.h"
#include "foundation/MatchKinds.h"

namespace Engine {
class SceneObject;
class SphereRenderer;
} // namespace Engine
namespace Ordova {
class V2BallIndicatorController;

// How tables, balls and rooms look. All is made by code from the table's measurements, in metres, with the
// middle of the cloth at the origin: build it below parents that are neither moved nor scaled.

// Cloth, cushions, rails, pockets and legs, with every marking.
void BuildTableLook(Engine::SceneObject &drawnTable, GameType type);
// The room of a discipline with the lamp above its table; this is also what lights everything.
void BuildRoomLook(Engine::SceneObject &room, GameType type);

// Makes a drawn ball of a scene object: its size, its paint, its shadow, the looks of its aim line and its
// trail, if it has them. The id is V2Ball::ID.
void DressBall(Engine::SceneObject &drawnBall, GameType type, int id);
// A see-through ball of the object's size with a ring on the cloth. Answers with the ball, which alone may
// turn. The first child becomes the "not allowed" sign.
Engine::SphereRenderer &DressGhostBall(Engine::SceneObject &drawnBall);
// A dot for the point of the cue ball that the cue will strike, in units.
Engine::SceneObject &BuildStrikeMark(Engine::SceneObject &parent);
// A ghost ball that marks where a ball of carom lay; switched off.
Engine::SceneObject &BuildTraceBall(Engine::SceneObject &drawnTable, GameType type, int id);

// So many rings for balls that may be hit, hidden.
V2BallIndicatorController &BuildBallIndicators(Engine::SceneObject &drawnTable, GameType type, int count);
// What the player drags while he places the cue ball: move it to where the ball would lie.
Engine::SceneObject &BuildPlacingMarker(Engine::SceneObject &drawnTable, GameType type);
// A picture of a hand that points upwards, for the marker while somebody else drags it; switched off.
Engine::SceneObject &BuildPlacingHand(Engine::SceneObject &marker, GameType type);
// Highlights the part of the cloth between two corners (x, z), or only the D in it.
Engine::SceneObject &BuildPlacingArea(Engine::SceneObject &drawnTable, Engine::Vector2 low,
                                      Engine::Vector2 high, bool isD = false);

} // namespace Ordova
