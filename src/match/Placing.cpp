#include "match/Placing.h"
#include "match/PlacingHand.h"
#include "match/RepositionMarker.h"
#include "match/SnookerFreeBall.h"
#include "match/V2EightballReposition.h"
#include "match/V2PracticeMode.h"
#include "match/V2PracticeReposition.h"
#include "match/V2SnookerReposition.h"
#include "match/V2VantikGameManager.h"
#include "table/TableData.h"
#include "table/V2Instantiator.h"
#include "table/V2Table.h"
#include "table/V2TableCamController.h"
#include "table/look/TableLook.h"

namespace Ordova {
using Engine::SceneObject;
using Engine::Vector2;
using Engine::Vector3;

static Vector2 Corner(GameType type) { // of the cloth, as seen from its middle
    const TableGeometry &table = TableGeometry::Of(type);
    return Vector2(table.Length, table.Width) / 2.;
}

// The cue ball's, in pool and in snooker: with a marker to drag, on the part of the cloth of a break, or on
// all of it.
template <class Placing>
static Placing &AddBallInHand(V2VantikGameManager &match, SceneObject &table, Vector2 low, Vector2 high) {
    const GameType type = match.TheGameType;
    SceneObject &drawn = *table.Find<V2Table>()->DrawnTable, &marker = BuildPlacingMarker(drawn, type);
    auto &placing = table.Add<Placing>();
    marker.Add<RepositionMarker>([&](RepositionMarker &follower) {
        follower.Placing = placing;
        follower.RenderScaleMultiplier = match.RenderScaleMultiplier();
    });
    placing.RenderedRepositionMarker = match.TableCamera->RepositionBall = marker;
    const double scale = match.RenderScaleMultiplier();
    SceneObject &hand = BuildPlacingHand(marker, type);
    hand.Add<PlacingHand>([&](PlacingHand &follower) {
        follower.Cameras = match.GameCameraManager;
        follower.BallRadius = TableGeometry::Of(type).BallRadius * scale;
    });
    placing.RepositionHand = hand;
    placing.RenderedBreakRepositionArea = BuildPlacingArea(drawn, low * scale, high * scale, IsSnooker(type));
    placing.RenderedFreeRepositionArea = BuildPlacingArea(drawn, -Corner(type) * scale, Corner(type) * scale);
    placing.InitReferences(match);
    return placing;
}

void AddPlacing(V2VantikGameManager &match) {
    SceneObject &table = *match.TableInstantiator->SelectedTable;
    const TableData &data = TableData::Of(match.TheGameType);
    auto &carrying = table.Add<V2PracticeReposition>();
    carrying.InitReferences(match);
    match.GamePracticeMode = table.Add<V2PracticeMode>();
    match.GamePracticeMode->InitReferences(match, carrying);
    if (match.AmericanGameType()) {
        const Vector2 half = Corner(match.TheGameType);
        match.EightballRep = AddBallInHand<V2EightballReposition>(match, table, -half, {-half.x / 2, half.y});
    }
    if (IsSnooker(match.TheGameType)) {
        const Vector3 middle = data.Balls.at("BrownBall");
        const double radius = Engine::Length(data.Balls.at("YellowBall") - middle);
        match.SnookerRep = AddBallInHand<V2SnookerReposition>(match, table, {middle.x - radius, -radius},
                                                              {middle.x, radius});
        match.SnookerFreeBall = table.Add<SnookerFreeBall>();
        match.SnookerFreeBall->InitReferences(match);
    }
}

} // namespace Ordova
