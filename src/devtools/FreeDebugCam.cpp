#include "devtools/FreeDebugCam.h"
#include "backend/WebApiConnection.h"
#include "devtools/Hotkeys.h"
#include "engine/core/SceneManager.h"
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/storage/Files.h"
#include "engine/ui/Interface.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/FormatText.h"
#include "foundation/Logger.h"
#include "match/Rooms.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "protocol/MatchData.h"
#include "protocol/UserData.h"
#include "table/V2AimHelper.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "table/V2Instantiator.h"
#include <algorithm>
#include <ctime>
#include <filesystem>
#include <string>

namespace Ordova {
using Engine::Key;
using Engine::Vector3;

constexpr double AxisPerPixel = 0.1; // of the mouse
constexpr double FieldOfViewStep = 2.5;

FreeDebugCam &FreeDebugCam::Make(V2VantikGameManager &match) {
    Engine::SceneObject &object = match.gameObject().Parent()->Child("FreeDebugCam");
    object.Transform.LocalPosition = {0, 0.7, -3}; // metres: beside the table, which lies at the origin
    object.Add<Engine::Camera>().SetEnabled(false);
    auto &camera = object.Add<FreeDebugCam>([&match](FreeDebugCam &made) { made.mGameManager = match; });
    camera.ForwardSpeed = 0.1; // some steps a second
    camera.StrafeSpeed = 1;
    return camera;
}

void FreeDebugCam::OnStart() {
    mMouseXspeed = MouseXspeed;
    mMouseYspeed = MouseYspeed;
    mForwardSpeed = ForwardSpeed;
    mStrafeSpeed = StrafeSpeed;
}

bool FreeDebugCam::IsOn() const {
    return camera()->Enabled();
}
void FreeDebugCam::Toggle() {
    camera()->SetEnabled(!IsOn());
    if (!IsOn()) GiveHandsBack(mGameManager->IngameUIManager->OpenPanels.empty());
}
void FreeDebugCam::OnDestroy() { // the match was left meanwhile
    if (IsOn()) GiveHandsBack(true);
}
void FreeDebugCam::GiveHandsBack(bool toMatch) {
    CrossPlatformInput::SetCursorLockState(CursorLockMode::None);
    CrossPlatformInput::SetGameplayInput(toMatch);
}

void FreeDebugCam::OnFrame() {
    if (!IsOn()) return;
    CrossPlatformInput::SetGameplayInput(false); // the match would open it again with every menu
    ChooseQuality();
    if (Hotkeys(World()).Pressed(',')) ChangeTable();
    Look();
    Zoom();
    Move();
    ChangeSpeeds();
}

void FreeDebugCam::OnAfterFrame() {
    if (!IsOn()) return;
    camera()->SetEnabled(false); // the match may have changed to another one, which is drawn through then
    camera()->SetEnabled(true);
    if (Hotkeys(World()).Pressed('P')) TakePicture();
}

void FreeDebugCam::ChooseQuality() {
    const Hotkeys keys(World());
    int size = 0;
    for (const char key : {'1', '2', '3', '4'}) {
        ++size;
        if (!keys.Pressed(key)) continue;
        mScreenShotQuality = size;
        return mGameManager->IngameUIManager->SetInfoMessage("ScreenShotQuality: " + std::to_string(size), "",
                                                             4);
    }
}

// Nobody plays at it: the match stands still from then on.
void FreeDebugCam::ChangeTable() {
    constexpr int tables = 4; // and then none
    mGameManager->SetEnabled(false);
    mGameManager->Cue->DisableCue();
    mGameManager->Cue->AimHelperLine->DisableRenderers();
    mGameManager->Cue->Object().SetActive(false);
    mGameManager->IngameUIManager->HudRoot().SetActive(false);
    mGameManager->TableInstantiator->DestroyCurrentTable();
    mGameManager->Balls.clear();
    mGameManager->GameCameraManager->ClearCameras();
    if (mTableCounter < tables) {
        OrdovaService::MatchData &match = *mGameManager->WebConnection->PlayerData->MatchData;
        match.GameType = GameType(mTableCounter); // the room is lit for it
        World().Get<Engine::SceneManager>().Load(RoomScene(match.User->RoomId),
                                                 Engine::SceneManager::LoadMode::Additive);
        mGameManager->TableInstantiator->InstantiateTable(match.GameType, Engine::Random::Bits());
    }
    mTableCounter = (mTableCounter + 1) % (tables + 1);
}

void FreeDebugCam::Look() {
    const auto &fingers = World().Get<Engine::Input>().Touches();
    const bool isPressed = !fingers.empty() && !World().Get<Engine::Interface>().Owns(fingers[0].Finger);
    const bool looks = isPressed && mGameManager->GameCameraManager->CursorLock;
    CrossPlatformInput::SetCursorLockState(looks ? CursorLockMode::Locked : CursorLockMode::None);
    if (looks) {
        const Engine::Vector2 mouse = fingers[0].Delta * AxisPerPixel;
        mX += mouse.x * mMouseXspeed;
        mY += mouse.y * mMouseYspeed;
    }
    mX += Hotkeys(World()).Axis(Key::Left, Key::Right) * MacroSpeed;
    transform().SetEulerAngles({-mY, mX, 0});
}

void FreeDebugCam::Zoom() {
    const Hotkeys keys(World());
    const double change = keys.Pressed('F') ? FieldOfViewStep : keys.Pressed('G') ? -FieldOfViewStep : 0;
    if (change == 0) return;
    camera()->FieldOfView =
        std::clamp(camera()->FieldOfView + change, FieldOfViewStep, 180 - FieldOfViewStep);
    mGameManager->IngameUIManager->SetInfoMessage(FormatText("Camera FOV: {0}", camera()->FieldOfView), "",
                                                  1);
}

void FreeDebugCam::Move() {
    const Hotkeys keys(World());
    const Vector3 way{keys.Axis('A', 'D') * mStrafeSpeed, 0, keys.Axis('S', 'W') * mForwardSpeed * 10};
    const Vector3 place = transform().Position(), target = place + transform().Rotation() * way;
    transform().SetPosition(Engine::Lerp(place, target, 2 * World().FrameTime()));
}

void FreeDebugCam::ChangeSpeeds() {
    const Hotkeys keys(World());
    const double zoom = CrossPlatformInput::CurrentInputMethod().GetZoomAxisValue();
    const double mouse = zoom < 0 ? 0.9 : zoom > 0 ? 1.1 : 1;
    const double flight = keys.Held('B') ? 1.1 : keys.Held('N') ? 0.9 : 1;
    mMouseXspeed *= mouse;
    mMouseYspeed *= mouse;
    mForwardSpeed *= flight;
    mStrafeSpeed *= flight;
}

void FreeDebugCam::TakePicture() const {
    const std::time_t now = std::time(nullptr);
    std::tm parts{};
    char name[32];
    std::strftime(name, sizeof name, "%d%m-%H%M%S.png", localtime_r(&now, &parts));
    const auto folder = Engine::UserFolder() / "Screenshots";
    std::filesystem::create_directories(folder);
    World().Get<Engine::Renderer>().Photograph(std::max(mScreenShotQuality, 1)).SavePng(folder / name);
    Logger::Log("Picture saved: " + (folder / name).string());
}

} // namespace Ordova
