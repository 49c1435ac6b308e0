#pragma once
#include "engine/platform/VideoInput.h"
#include "engine/ui/Image.h"
#include "foundation/VantikBehaviour.h"
#include <memory>

namespace Ordova {

// Shows what a camera of the device sees: as a mirror does, unless it looks away from the player.
class DeviceCameraController : public VantikBehaviour {
public:
    Engine::Ref<Engine::Image> Image;

    void OpenBackCamera();
    void SwitchCamera(); // to the next one
    bool HasSeveral() const { return mVideo && mVideo->HasSeveral(); }
    void StopCamera();
    bool HasCamera() const; // also while it is being looked for
    Engine::PicturePtr Latest() { return std::exchange(mFrame, nullptr); } // each picture once, not mirrored

    void OnFrame() override;

private:
    std::unique_ptr<Engine::VideoInput> mVideo;
    Engine::PicturePtr mFrame;
};

} // namespace Ordova
