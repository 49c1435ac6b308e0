#include "table/V2TableCamController.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "table/TargetBallFocusCam.h"
#include "table/TopView.h"
#include "table/V2CameraManager.h"

namespace Ordova {
using namespace Engine;

void V2TableCamController::InitReferences(V2CameraManager &cameraManager) {
    mCameraManager = cameraManager;
    cameraManager.RegisterCamera(V2CameraType::TopCam, *TopCamera);
    cameraManager.RegisterCamera(V2CameraType::TournamentCam, *TournamentCamera);
    cameraManager.RegisterSideCamera(*SideCamera, SideCamPositions);
    cameraManager.Focus().TournamentCam = TournamentCamera;
}
void V2TableCamController::SetTopCameraSize() {
    const auto *screen = World().Try<Screen>();
    const TopViewFrame frame = FitTopView(TableHalfSize, screen ? screen->Aspect() : SixteenByNineRatio);
    TopCamera->OrthographicSize = frame.OrthographicSize;
    TopCamera->Object().Transform.LocalPosition.z = frame.ShiftUp;
}
void V2TableCamController::OnStart() {
    if (auto *screen = World().Try<Screen>())
        screen->Changed.Add(this, &V2TableCamController::SetTopCameraSize);
}
void V2TableCamController::ChangeTargetToWhiteBall() {
    mCameraManager->SetSideCameraTarget(*WhiteBall);
}
void V2TableCamController::ChangeTargetToRepositionBall() {
    mCameraManager->SetSideCameraTarget(*RepositionBall);
}
} // namespace Ordova
