#include "table/CameraGlide.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "table/CameraLayers.h"
#include "table/TableLayers.h"
#include "table/TableTouch.h"

namespace Ordova {
using namespace Engine;

CameraGlide::View CameraGlide::Of(const Camera &camera) {
    constexpr double farthest = 4; // where it looks over the table
    const Transform &eye = camera.Object().Transform;
    const Vector3 ahead = eye.Forward();
    const double distance = std::min(eye.Position().y / std::max(-ahead.y, 0.05), farthest);
    const Matrix4 seen = camera.Projection();
    const double scale = seen[3][3] - seen[2][3] * distance;
    return {eye.Position() + ahead * distance,
            eye.EulerAngles(),
            distance,
            scale / seen[1][1],
            -seen[2][3] / scale,
            (seen[3][1] - seen[2][1] * distance) / scale};
}
CameraGlide::View CameraGlide::Between(const View &from, const View &to, double share) {
    const auto turn = [share](double a, double b) { return a + share * std::remainder(b - a, 360.); };
    return {Lerp(from.Place, to.Place, share),
            {turn(from.Turn.x, to.Turn.x), turn(from.Turn.y, to.Turn.y), turn(from.Turn.z, to.Turn.z)},
            Lerp(from.Distance, to.Distance, share),
            Lerp(from.HalfHeight, to.HalfHeight, share),
            Lerp(from.Narrowing, to.Narrowing, share),
            Lerp(from.Raised, to.Raised, share)};
}

void CameraGlide::Begin(Camera &to) {
    mTo = to;
    mFrom = mSeen;
    mStart = World().Time();
    camera()->SetEnabled(false);
    if (!mFrom) return;
    Show(*mFrom);
    camera()->LayerMask = to.LayerMask;
    SetLayerVisible(*camera(), TableLayers::Decoration, false); // it may pass through the lamp
    camera()->ColorGrading = to.ColorGrading;
    camera()->SetEnabled(true); // after the other one: it is drawn through
}

void CameraGlide::OnAfterFrame() {
    if (!mTo) return;
    mSeen = Of(*mTo);
    if (!mFrom) return;
    const Touch *touch = TableTouch(World());
    const bool isAwaited =
        touch && touch->Phase == TouchPhase::Began && World().Time() > mStart; // somebody aims
    const double share = (World().Time() - mStart) / Seconds;
    if (share < 1 && !isAwaited)
        return Show(*(mSeen = Between(*mFrom, *mSeen, glm::smoothstep(0., 1., share))));
    mFrom.reset();
    camera()->SetEnabled(false);
}

void CameraGlide::Show(const View &view) {
    const Quaternion rotation = FromEuler(view.Turn);
    transform().SetRotation(rotation);
    transform().SetPosition(view.Place - rotation * Forward * view.Distance);
    Camera &seen = *camera();
    // A point's size falls with 1 / (narrowing * depth + rest), which is 1 at the place that is looked at.
    const double narrowing = view.Narrowing, rest = 1 - narrowing * view.Distance;
    const Matrix4 like = mTo->Projection();
    const double depths = seen.FarPlane - seen.NearPlane, nearest = narrowing * seen.NearPlane + rest;
    const double depth = (narrowing * seen.FarPlane + rest + nearest) / depths;
    Matrix4 projection(0);
    projection[1][1] = 1 / view.HalfHeight;
    projection[0][0] = projection[1][1] * like[0][0] / like[1][1];
    projection[2] = {0, -view.Raised * narrowing, -depth, -narrowing};
    projection[3] = {0, view.Raised * rest, -nearest - depth * seen.NearPlane, rest};
    seen.CustomProjection = projection;
}

} // namespace Ordova
