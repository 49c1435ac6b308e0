#include "table/BallInfo.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/physics/PhysicsScene.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "table/DisciplineBall.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableLayers.h"
#include "table/TableMatch.h"
#include "table/TableTouch.h"
#include "table/V2Ball.h"
#include "table/V2CameraManager.h"
#include "views/Looks.h"

namespace Ordova {
using namespace Engine;

void BallInfo::OnCreate() {
    SceneObject &canvas = Object().Child("BallInfo");
    canvas.Add<Canvas>([](Canvas &below) {
        below.Order = -1; // the match's buttons lie above it
        below.ReceivesTouches = false;
    });
    mText = canvas.Child("Text").Add<Text>();
    mText->SetLook(Looks::BallInfo);
    mText->Place.Loose = true;
    mText->Place.Across = mText->Place.Down = Align::Center;
}
void BallInfo::InitReferences(TableMatch &match) {
    mMatch = match;
}

void BallInfo::OnAfterFrame() {
    Follow();
    const std::string text = mBall ? mBall->InfoText() : "";
    mText->Object().SetActive(!text.empty());
    if (text.empty()) return;
    const auto &screen = World().Get<Screen>();
    const auto *body = mBall->Object().Find<V2Ball>();
    const double radius = body->Radius() * mMatch->RenderScaleMultiplier();
    const Camera &camera = *mMatch->GameCameraManager->GetCurrentCamera();
    const Vector3 top = body->RenderedBall->transform().Position() + camera.Object().Transform.Up() * radius;
    const Vector2 middle = Vector2(screen.Width(), screen.Height()) / 2.;
    const Vector2 place = (Vector2(camera.WorldToScreen(top)) - middle) / screen.PixelsPerUnit();
    mText->SetText(text);
    mText->Place.X = float(place.x);
    mText->Place.Y = float(-place.y - InfoOffset);
}

void BallInfo::Follow() {
    const auto &input = World().Get<Input>();
    const Touch *touch = HeldTableTouch(World());
    DisciplineBall *below = BallAt(input.Pointer());
    const bool hovers = input.Touches().empty();
    const bool arrives =
        touch ? touch->Phase == TouchPhase::Began : hovers && input.PointerDelta() != Vector2(0);
    if (arrives)
        mBall = below;
    else if (below != mBall.Get() || (!touch && !hovers)) // left, or lifted
        mBall = nullptr;
}
DisciplineBall *BallInfo::BallAt(Vector2 pixel) const {
    const Camera *camera = mMatch->GameCameraManager->GetCurrentCamera();
    if (!camera) return nullptr;
    const Ray ray = camera->ScreenToRay(pixel);
    const double far = camera->FarPlane, scale = mMatch->RenderScaleMultiplier();
    const auto hits =
        World().Get<PhysicsScene>().SphereCast(ray.Origin / scale, PointerRadius, ray.Direction, far / scale,
                                               PhysicsScene::Layer(TableLayers::Balls));
    if (hits.empty() || hits.front().Object->Find<V2Ball>()->State() != BallState::OnTable)
        return nullptr; // potted ones wait below the table
    return hits.front().Object->Find<DisciplineBall>();
}

} // namespace Ordova
