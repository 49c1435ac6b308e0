#pragma once
#include "engine/core/Event.h"
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"
#include "table/V2CameraType.h"
#include <map>
#include <string>
#include <vector>

namespace Ordova {
class SynchronizedOrbiter;
inline namespace UI {
class TargetBallFocusCam;
class V2MouseOrbiter;
class V2RoomWanderer;

// Every camera of a match, by its type. One is current: it alone is enabled, and every change is a cut. The
// course of the match asks for a state (SwitchState), and the state picks the camera. Drags turn the cue
// camera only while the player aims. Sits on the scene object "V2CameraManager".
class V2CameraManager : public VantikBehaviour {
public:
    Engine::Ref<TableMatch> Match;
    Engine::Ref<SynchronizedOrbiter> CueCamera;
    Engine::Ref<Engine::Camera> FocusCamera; // its object carries the TargetBallFocusCam
    Engine::Ref<V2RoomWanderer> RWander;     // sets itself
    double MessageSeconds = 4;               // that the name of a new view stays

    bool CursorLock = true;  // drags on the table may turn cameras; the interface switches it with the aim
    bool IsQuickTop = false; // the view from above is there only as long as a key is held
    Engine::Event<V2CameraType> OnCameraModeChanged; // the aim camera was chosen

    void Initialize();   // once, by the in-match interface; registers the cue and focus cameras
    void ClearCameras(); // those of the table, which goes; the next one registers its own
    void RegisterCamera(V2CameraType type, Engine::Camera &camera);
    void RegisterSideCamera(Engine::Camera &camera, std::vector<Engine::Ref<Engine::SceneObject>> places);

    void SwitchState(V2CamManagerState state);
    V2CamManagerState ManagerState() const { return mState; }
    void SelectCamera(V2CameraType type); // refused during the tour of the room
    V2CameraType CurrentCameraType() const { return mCurrentType; }
    Engine::Camera *GetCurrentCamera() const { return mCurrent.Get(); }
    Engine::Camera *Find(V2CameraType type) const; // none if it isn't registered
    Engine::Camera *TopCamera() const;
    Engine::Vector3
    TablePlace(Engine::Vector2 pixel) const; // what the view from above shows there; x and z, units
    TargetBallFocusCam &Focus() const;
    V2MouseOrbiter &CueCameraOrbiter() const;

    V2CameraType AimCameraType() const { return mAimType; } // the player's choice for his own shots
    void SetAimCameraType(V2CameraType type);
    void NextSpectateCamera() { StepSpectateCamera(1); }
    void PreviousSpectateCamera() { StepSpectateCamera(-1); }
    void StopWandering();
    void InformBallHit(Engine::Vector3 cueBallPosition); // by the cue, after each shot

    void SetSideCameraTarget(Engine::SceneObject &target);
    void SetCueCameraTarget(Engine::SceneObject &target);
    double GetCueCameraOrbitSyncX() const; // yaw of the cue camera, which the cue takes over
    void SetCueCameraOrbitSyncX(double yaw);
    bool IsViewDragged() const { return mIsViewDragged; } // by the player: the interface fades meanwhile
    static std::string GetCameraName(V2CameraType type, bool quickCam = false); // in the player's language
    void ShowMessage(const std::string &text);
    void SetActiveLayerAllCamera(int layer, bool isActive);
    void SetPostEffects(bool enabled);

    void OnFrame() override;

private:
    void ChangeToAimCamera();
    void ChangeToSpectateCamera(bool showMessage);
    void StepSpectateCamera(int step);
    bool IsDraggingView() const;
    bool mIsViewDragged = false;

    std::map<V2CameraType, Engine::Ref<Engine::Camera>> mCameras;
    std::vector<Engine::Ref<Engine::SceneObject>> mSideCamPlaces;
    int mSideCamIndex = 0;
    Engine::Ref<Engine::Camera> mCurrent;
    V2CameraType mCurrentType = V2CameraType::NoCam, mAimType = V2CameraType::NoCam;
    V2CamManagerState mState = V2CamManagerState::None;
};

} // namespace UI
} // namespace Ordova
