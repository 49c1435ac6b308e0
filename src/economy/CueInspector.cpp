#include "economy/CueInspector.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/CameraPicture.h"
#include "foundation/CrossPlatformInput.h"
#include "table/CueStickModel.h"
#include "table/look/CueLook.h"
#include <algorithm>

namespace Ordova {
using Engine::SceneObject;
using Engine::Vector3;

static constexpr double FieldOfView = 34, UnderLamp = 0.35;
static constexpr double MostTilt = 15; // degrees

struct CuePose {               // which shows all of it
    double Yaw, Rise;          // degrees
    double EyeAside, EyeBelow; // of its middle
    double Distance;
};
static constexpr CuePose Lying{54, 11, 0.17, 0.07, 1.28}, PointingAway{37, 31, 0.152, 0.149, 1.5};
static constexpr double Nearest = 0.66, Farthest = 1.33, ZoomSpeed = 0.02;
static constexpr double PadTurn = 0.7, PadZoom = 0.6; // of the screen's size, of the usual distance; a second
static constexpr double AtRest = 0.2;                 // no stick stands quite still
static constexpr int MostPictureHeight = 1080;

// Also where no match is played, whose gate may be closed.
static double ZoomAxis() {
    return CrossPlatformInput::CurrentInputMethod().GetZoomAxisValue();
}

void CueInspector::OnCreate() {
    SceneObject *root = &gameObject();
    while (root->Parent()) root = root->Parent();
    mStage = root->Child("CueInspector", false);
    mStage->Transform.LocalPosition = {0, UnderLamp, 0}; // of the table, which isn't drawn meanwhile
    mHolder = mStage->Child("Holder");
    mEye = mStage->Child("Eye");
    mEye->Add<Engine::Camera>([](Engine::Camera &camera) { camera.FieldOfView = FieldOfView; });
    const Engine::Screen &screen = World().Get<Engine::Screen>();
    const int height = std::clamp(screen.Height(), 1, MostPictureHeight);
    mEye->Add<Engine::CameraPicture>(height * screen.Width() / std::max(screen.Height(), 1), height);
    rectTransform<Engine::Image>()->Picture = mEye->Find<Engine::CameraPicture>()->Shown();
    rectTransform()->Events().Dragged.Add(Engine::Ref<Engine::Component>(this),
                                          [this](const Engine::Pointer &finger) {
                                              if (World().Get<Engine::Input>().Touches().size() < 2)
                                                  Turn(finger.Delta);
                                          });
}
void CueInspector::OnEnable() {
    mStage->SetActive(true);
}
void CueInspector::OnDisable() {
    if (mStage) mStage->SetActive(false);
}
void CueInspector::OnDestroy() {
    if (mStage) mStage->Destroy();
}

void CueInspector::InspectCue(const std::string &name, const Engine::ObjectTemplate &model) {
    if (!model || (mCurrentCue && name == mName)) return;
    Clear();
    mName = name;
    mYaw = mTilt = 0;
    mZoom = 1;
    mHolder->Transform.LocalScale = Vector3(1 / CueUnitsPerMetre);
    mCurrentCue = model(*mHolder);
    mCurrentCue->Transform.LocalPosition = {0, 0, CueLength / 2 * CueUnitsPerMetre};
    if (auto *cue = mCurrentCue->Find<CueStickModel>()) {
        for (auto &effect : cue->CueStickEffects)
            effect->Initialize(*World().FindComponent<WebApiConnection>()); // what may be heard of it
        cue->ChargeEffects();
    }
    mEye->Find<Engine::CameraPicture>()->Show(*mHolder);
    Place();
}

void CueInspector::Clear() {
    if (mCurrentCue) mCurrentCue->Destroy();
    mCurrentCue = nullptr;
    mName.clear();
}

void CueInspector::Turn(Engine::Vector2 pixels) {
    if (!IsControlActive) return;
    const Engine::Screen &screen = World().Get<Engine::Screen>();
    mYaw -= pixels.x * Xspeed / screen.Width();
    mTilt = std::clamp(mTilt + pixels.y * Yspeed / screen.Height(), -MostTilt, MostTilt);
    Place();
}
void CueInspector::OnFrame() {
    if (!IsControlActive || !rectTransform()->InteractableInGroups()) return;
    const double seconds = World().FrameTime();
    const Engine::Screen &screen = World().Get<Engine::Screen>();
    const Vector3 stick = CrossPlatformInput::GetRightThumbStick();
    if (glm::length(stick) > AtRest)
        Turn(Engine::Vector2(stick.x * screen.Width(), stick.y * screen.Height()) * (PadTurn * seconds));
    const double triggers =
                     CrossPlatformInput::GetRightTriggerDown() - CrossPlatformInput::GetLeftTriggerDown(),
                 closer = ZoomAxis() * ZoomSpeed + triggers * PadZoom * seconds;
    if (!IsZoomEnabled || closer == 0) return;
    mZoom = std::clamp(mZoom - closer, Nearest, Farthest);
    Place();
}
void CueInspector::Place() {
    const CuePose &pose = IsInSquare ? PointingAway : Lying;
    const double aspect = World().Get<Engine::Screen>().Aspect(),
                 narrow = IsInSquare ? 1 : std::max(1., Engine::Camera::NarrowestAspect / aspect);
    mHolder->Transform.LocalRotation = Engine::FromEuler({-pose.Rise - mTilt, pose.Yaw + mYaw, 0});
    mEye->Transform.LocalPosition = {-pose.EyeAside, -pose.EyeBelow, -pose.Distance * mZoom * narrow};
}

} // namespace Ordova
