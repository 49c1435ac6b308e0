#include "table/V2AimHelper.h"
#include "engine/core/World.h"
#include "engine/physics/PhysicsScene.h"
#include "foundation/Extensions.h"
#include "table/CueBallPath.h"
#include "table/SynchronizedAimLine.h"
#include "table/SynchronizedCollisionMarker.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableGeometry.h"
#include "table/TableLayers.h"
#include "table/TableMatch.h"
#include "table/TableTouch.h"
#include "table/V2Ball.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"

namespace Ordova {
using namespace Engine;

static Vector3 Flat(Vector3 direction) {
    return Normalized(TransformExtensions::Get2DPosition(direction));
}
// How far beside the ball's middle the cue ball meets it, -1..1; negative: on its left.
static double Offset(Vector3 direction, Vector3 normal) {
    return cross(direction, normal).y;
}

void V2AimHelper::OnStart() {
    mCue = Object().Find<V2Cue>();
    Marker->Initialize(*Match);
    AimLine->Initialize(*Match);
}
void V2AimHelper::SetCueBall(V2CueBall &cueBall) {
    DisableRenderers();
    mCueBall = cueBall;
    Marker->SetSimulatedMarkerScale(Vector3(2 * cueBall.GetRadius()));
}
double V2AimHelper::Turn(double yaw, const Drag &drag) {
    constexpr double stepsASecond = 240;
    const double frame = World().FrameTime();
    const int steps = std::max(1, int(std::lround(frame * stepsASecond)));
    for (int i = 0; i < steps; ++i) {
        const double share = double(i + 1) / steps, now = World().Time() - frame * (1 - share);
        const SceneObject *ball = BallAhead(FromEuler({0, yaw, 0}) * Forward);
        if (ball) mPreciseBall = ball;
        if (ball || Match->WantsPreciseAim) mPreciseAt = now;
        const double released = Clamp01((now - mPreciseAt) / ReleaseSeconds),
                     precise = drag.Precise(mPreciseBall.Get());
        yaw += (drag.Way(share) - drag.Way(double(i) / steps)) * precise *
               std::pow(drag.Normal / precise, std::max(drag.Finger.Haste(share), released));
    }
    return yaw;
}
const SceneObject *V2AimHelper::BallAhead(Vector3 direction) const {
    const auto contact = FirstContact(direction);
    const bool isBall = contact && contact->Object && contact->Object->Tag == "Ball";
    return isBall && IsAllowedToHit(*contact->Object) ? contact->Object : nullptr;
}
void V2AimHelper::DisableRenderers() {
    Marker->DisableRenderers();
    AimLine->DisableRenderer();
    if (mCueBall) mCueBall->DisableHelperLine();
}
bool V2AimHelper::IsAllowedToHit(SceneObject &ball) const {
    return Match->CanHitBall(ball);
}

void V2AimHelper::OnAfterFrame() {
    DisableRenderers();
    if (mEnabled && mCueBall && Match->AreBallsResting) Draw();
}

std::optional<CastHit> V2AimHelper::FirstContact(Vector3 direction) const {
    constexpr double Reach = 100; // units: farther than any table is long
    constexpr uint32_t Layers = PhysicsScene::Layer(TableLayers::Balls) |
                                PhysicsScene::Layer(TableLayers::Borders) |
                                PhysicsScene::Layer(TableLayers::Frame);
    const Vector3 from = mCueBall->transform().Position();
    const double radius = mCueBall->GetRadius();
    for (CastHit hit : World().Get<PhysicsScene>().SphereCast(from, radius, direction, Reach, Layers)) {
        if (hit.Object == &mCueBall->Object()) continue;
        if (hit.Distance > 0 || hit.Point != Vector3(0)) return hit;
        // Balls that lie against each other may overlap by a hair: it counts if the shot drives into the
        // other.
        hit.Normal = Flat(from - hit.Object->Transform.Position());
        hit.Point = from - hit.Normal * radius;
        if (hit.Object->Tag == "Ball" && dot(direction, hit.Normal) < 0) return hit;
    }
    const auto pocket = TableGeometry::Of(Match->TheGameType).PocketAhead(from, direction);
    if (!pocket) return std::nullopt;
    return CastHit{nullptr, pocket->Distance, from + (pocket->Distance + radius) * direction, -direction};
}

void V2AimHelper::Draw() {
    const Vector3 direction = Flat(mCue->ForceDirection);
    const auto contact = FirstContact(direction);
    Match->PreciseAimOn = Match->WantsPreciseAim;
    if (!contact) return;

    const Vector3 ghost = contact->Point + contact->Normal * mCueBall->GetRadius();
    const bool isBall = contact->Object && contact->Object->Tag == "Ball",
               allowed = !isBall || IsAllowedToHit(*contact->Object);
    TargetBall = isBall && allowed ? contact->Object : nullptr;
    if (TargetBall)
        DrawTargetLine(*contact, direction, ghost);
    else
        TargetBallRenderedPosition = NoBall;
    Marker->Draw(ghost, mCueBall->SyncRendererObject().gameObject(), allowed);
    mCueBall->DrawHelperLine(Marker->RenderedMarker->GetUpdatedPosition());
}

void V2AimHelper::DrawTargetLine(const CastHit &contact, Vector3 direction, Vector3 ghost) {
    Match->PreciseAimOn = true;
    TargetBallRenderedPosition = TargetBall->Find<V2Ball>()->RenderedBall->GetUpdatedPosition();
    const double offset = std::abs(Offset(direction, contact.Normal));
    if (Match->PocketlessGameType()) {
        const std::vector<Vector3> way = WayAfterContact(ghost);
        AimHelperDirection = way.size() > 1 ? Flat(way.back() - ghost) : direction;
        AimLine->Draw(way, LineAlpha);
    } else {
        AimHelperDirection = CalculateHelperDirection(direction, contact.Normal);
        const double alpha = LineAlpha * Clamp01(20 * (1 - offset));
        AimLine->Draw(TargetBall->Transform.Position(), AimHelperDirection, alpha);
    }
}

Vector3 V2AimHelper::CalculateHelperDirection(Vector3 hitDirection, Vector3 normal) const {
    const double correction = HelperDegree(Angle(-normal, hitDirection));
    const double side = cross(-normal, hitDirection).y > 0 ? -1 : 1;
    return TransformExtensions::RotateYDegree(-normal, correction * side);
}
Vector3 V2AimHelper::HelperDirection() const {
    const Vector3 direction = Flat(mCue->ForceDirection);
    const auto contact = FirstContact(direction);
    return contact && contact->Object ? CalculateHelperDirection(direction, contact->Normal) : Vector3(0);
}

std::vector<Vector3> V2AimHelper::WayAfterContact(Vector3 ghost) {
    if (!mPath) mPath = std::make_unique<CueBallPath>(Match->TheGameType);
    std::vector<Vector3> balls;
    int cueBall = 0;
    for (const auto &ball : Match->Balls) {
        if (ball.Get() == &mCueBall->Object()) cueBall = int(balls.size());
        balls.push_back(ball->Transform.Position());
    }
    std::vector<Vector3> way = mPath->Of(balls, cueBall, mCue->PlannedShot(), AimLine->Length());
    if (!way.empty()) way.front() = ghost;
    return way;
}

} // namespace Ordova
