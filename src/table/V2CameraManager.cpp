#include "table/V2CameraManager.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/EnumNames.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include "table/CameraLayers.h"
#include "table/LookAt.h"
#include "table/SynchronizedOrbiter.h"
#include "table/TableMatch.h"
#include "table/TableTouch.h"
#include "table/TargetBallFocusCam.h"
#include "table/V2MouseOrbiter.h"
#include "table/V2RoomWanderer.h"

namespace Ordova {
inline namespace UI {
using namespace Engine;

void V2CameraManager::Initialize() {
    CueCamera->Initialize(*Match);
    CueCameraOrbiter().Initialize(*Match);
    ClearCameras();
    mCurrentType = mAimType = V2CameraType::NoCam;
    mState = V2CamManagerState::None;
    CursorLock = true;
    mCurrent = CueCamera->RenderedCamera;
}
void V2CameraManager::ClearCameras() {
    mCameras.clear();
    mSideCamPlaces.clear();
    RegisterCamera(V2CameraType::FreeCueCam, *CueCamera->RenderedCamera);
    RegisterCamera(V2CameraType::FixedCueCam, *CueCamera->RenderedCamera);
    RegisterCamera(V2CameraType::TargetBallFocusCam, *FocusCamera);
}
V2MouseOrbiter &V2CameraManager::CueCameraOrbiter() const {
    return *CueCamera->SimulatedCamera;
}
TargetBallFocusCam &V2CameraManager::Focus() const {
    return *FocusCamera->Object().Find<TargetBallFocusCam>();
}

void V2CameraManager::RegisterCamera(V2CameraType type, Camera &camera) {
    if (mCameras.emplace(type, camera).second)
        Logger::Log("Camera registered: " + std::string(NameOfMember(type)), LogLevel::Debug_5);
    else
        Logger::LogError("Camera already registered: " + std::string(NameOfMember(type)), LogLevel::Debug_5);
}
void V2CameraManager::RegisterSideCamera(Camera &camera, std::vector<Ref<SceneObject>> places) {
    RegisterCamera(V2CameraType::SideCam, camera);
    mSideCamPlaces = std::move(places);
    mSideCamIndex = 0;
}
Camera *V2CameraManager::Find(V2CameraType type) const {
    const auto found = mCameras.find(type);
    return found == mCameras.end() ? nullptr : found->second.Get();
}
Camera *V2CameraManager::TopCamera() const {
    Camera *camera = Find(V2CameraType::TopCam);
    if (!camera) Logger::LogWarning("Top camera not found!");
    return camera;
}

Vector3 V2CameraManager::TablePlace(Vector2 pixel) const {
    return TopCamera()->ScreenToWorld({pixel, 0}) / Match->RenderScaleMultiplier();
}

void V2CameraManager::SelectCamera(V2CameraType type) {
    if (RWander && RWander->IsWandering())
        return Logger::LogWarning("Can't change camera, Wandering state is on: " +
                                      std::string(NameOfMember(type)),
                                  LogLevel::Debug_5);
    Camera *camera = Find(type);
    if (!camera) return Logger::LogError("Camera not found: " + std::string(NameOfMember(type)));
    if (mCurrent) mCurrent->SetEnabled(false);
    mCurrent = camera;
    mCurrentType = type;
    camera->SetEnabled(true);
}

void V2CameraManager::SwitchState(V2CamManagerState state) {
    switch (state) {
    case V2CamManagerState::None: break;
    case V2CamManagerState::Aim: ChangeToAimCamera(); break;
    case V2CamManagerState::Spectate: ChangeToSpectateCamera(false); break;
    case V2CamManagerState::Reposition: SelectCamera(V2CameraType::TopCam); break;
    case V2CamManagerState::Wander:
        SelectCamera(V2CameraType::WanderCam);
        if (RWander) RWander->StartWandering();
    }
    mState = state;
    Logger::Log("CameraManager state changed to: " + std::string(NameOfMember(state)), LogLevel::Debug_5);
}
void V2CameraManager::StopWandering() {
    if (RWander) RWander->StopWander();
}

void V2CameraManager::SetAimCameraType(V2CameraType type) {
    mAimType = type;
    if (mState == V2CamManagerState::Aim) ChangeToAimCamera();
    OnCameraModeChanged(type);
}
void V2CameraManager::ChangeToAimCamera() {
    V2MouseOrbiter &orbiter = CueCameraOrbiter();
    switch (mAimType) {
    case V2CameraType::FixedCueCam: orbiter.SetFixedCueCamLimits(); break;
    case V2CameraType::FreeCueCam: orbiter.SetFreeCueCamLimits(); break;
    case V2CameraType::TopCam: orbiter.SetTopCameraLimits(); break;
    case V2CameraType::TargetBallFocusCam: orbiter.SetTargetBallFocusCamLimits(); break;
    default:
        Logger::LogError("Invalid aim camera type: " + std::string(NameOfMember(mAimType)));
        return Focus().ResetCamera();
    }
    SelectCamera(mAimType);
    Focus().ResetCamera(); // the orbiter follows the cue ball again, too
}

void V2CameraManager::StepSpectateCamera(int step) {
    const int views = 6; // from above, up to five side places, the tournament camera
    mSideCamIndex = (mSideCamIndex + step + views) % views;
    ChangeToSpectateCamera(true);
}
void V2CameraManager::ChangeToSpectateCamera(bool showMessage) {
    CrossPlatformInput::SetCursorLockState(CursorLockMode::None);
    V2CameraType type = V2CameraType::TopCam;
    std::string number;
    if (mSideCamIndex > 0 && mSideCamIndex <= int(mSideCamPlaces.size())) {
        type = V2CameraType::SideCam;
        number = " " + std::to_string(mSideCamIndex);
        SceneObject &side = Find(type)->Object();
        side.Transform.SetPosition(mSideCamPlaces[mSideCamIndex - 1]->Transform.Position());
        side.Find<LookAt>()->SetEnabled(true);
        side.Find<LookAt>()->ImmediateLook();
    } else if (mSideCamIndex == 5) {
        type = V2CameraType::TournamentCam;
    } else if (mSideCamIndex > 0) {
        return Logger::LogError("Invalid spectator camera, index: " + std::to_string(mSideCamIndex));
    }
    SelectCamera(type);
    if (showMessage) ShowMessage(GetCameraName(type) + number);
}

void V2CameraManager::InformBallHit(Vector3 cueBallPosition) {
    CueCameraOrbiter().LastCueBallPos = cueBallPosition;
    const bool focus = mCurrentType == V2CameraType::TargetBallFocusCam;
    if (focus || mCurrentType == V2CameraType::FixedCueCam) CueCameraOrbiter().DistanceFollow = false;
    if (focus) Focus().InformBallHit();
}

void V2CameraManager::SetSideCameraTarget(SceneObject &target) {
    Find(V2CameraType::SideCam)->Object().Find<LookAt>()->Target = target;
}
void V2CameraManager::SetCueCameraTarget(SceneObject &target) {
    CueCameraOrbiter().Target = target;
}
double V2CameraManager::GetCueCameraOrbitSyncX() const {
    return CueCameraOrbiter().GetSyncOrbitX();
}
void V2CameraManager::SetCueCameraOrbitSyncX(double yaw) {
    CueCameraOrbiter().SyncOrbitX(yaw);
}

std::string V2CameraManager::GetCameraName(V2CameraType type, bool quickCam) {
    switch (type) {
    case V2CameraType::NoCam: return "No Camera";
    case V2CameraType::FixedCueCam: return Localization::Localize("ID_FixedFree_Camera");
    case V2CameraType::FreeCueCam: return Localization::Localize("ID_Free_Camera");
    case V2CameraType::TopCam:
        return Localization::Localize(quickCam ? "ID_Quick_Top_Camera" : "ID_Top_Camera");
    case V2CameraType::TargetBallFocusCam: return Localization::Localize("ID_TargetBallFocusCam");
    case V2CameraType::SideCam: return Localization::Localize("ID_Side_Camera");
    case V2CameraType::TournamentCam: return Localization::Localize("ID_Tournament_Camera");
    case V2CameraType::WanderCam: return Localization::Localize("ID_Wander_Camera");
    }
    return {};
}
void V2CameraManager::ShowMessage(const std::string &text) {
    Match->ShowViewName(text, MessageSeconds);
}

void V2CameraManager::SetActiveLayerAllCamera(int layer, bool isActive) {
    for (auto &[type, camera] : mCameras) SetLayerVisible(*camera, layer, isActive);
}
void V2CameraManager::SetPostEffects(bool enabled) {
    for (auto &[type, camera] : mCameras) camera->ColorGrading = enabled;
}

bool V2CameraManager::IsDraggingView() const {
    if (!CursorLock || mState != V2CamManagerState::Aim || mCurrentType == V2CameraType::TopCam) return false;
    if (Match->IsVersusAI && !Match->IsItMyTurn()) return false;
    return TableTouch(World()) || Match->Lesson().IsCameraTutorialPlaying;
}
void V2CameraManager::OnFrame() {
    const bool dragging = IsDraggingView();
    const bool lesson = Match->Lesson().IsCameraTutorialPlaying;
    if (dragging || mState != V2CamManagerState::Spectate)
        CrossPlatformInput::SetCursorLockState(dragging && !lesson ? CursorLockMode::Locked
                                                                   : CursorLockMode::None);
    CueCameraOrbiter().EnableOrbit = dragging;
    mIsViewDragged = dragging && !lesson;
}

} // namespace UI
} // namespace Ordova
