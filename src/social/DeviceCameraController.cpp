#include "social/DeviceCameraController.h"

namespace Ordova {

void DeviceCameraController::OpenBackCamera() {
    if (!mVideo) mVideo = std::make_unique<Engine::VideoInput>();
}
void DeviceCameraController::SwitchCamera() {
    if (mVideo) mVideo->UseNext();
}
void DeviceCameraController::StopCamera() {
    mVideo.reset();
    mFrame = Image->Picture = nullptr;
}
bool DeviceCameraController::HasCamera() const {
    return mVideo && mVideo->CurrentState() != Engine::VideoInput::State::Nothing;
}
void DeviceCameraController::OnFrame() {
    if (!mVideo) return;
    if (const Engine::PicturePtr picture = mVideo->Latest()) {
        mFrame = Image->Picture = picture;
        Image->Part = mVideo->LooksAway() ? Engine::Rect{0, 0, 1, 1} : Engine::Rect{1, 0, -1, 1};
    }
}

} // namespace Ordova
