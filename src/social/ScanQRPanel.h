#pragma once
#include "engine/ui/Picture.h"
#include "foundation/ui/PopupPanel.h"
#include "views/ScanCode.h"
#include <future>

namespace Ordova {
class DeviceCameraController;
}
namespace Ordova {
inline namespace UI {

// Reads a friend's code: before the camera, or from a picture that is dropped on the window.
class ScanQRPanel : public PopupPanel<Views::ScanCode> {
public:
    Engine::Event<const std::string &>
        OnScanningSuccessful; // what the code says; the screen closes by itself

    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override;
    void OnHide() override;
    void OnFrame() override;

private:
    void ReadQR(const std::function<Engine::PicturePtr()> &source); // on a thread of its own
    void Take(const std::optional<std::string> &text, bool wasDropped);

    Engine::Ref<DeviceCameraController> mCamera;
    std::future<std::optional<std::string>> mReading;
    bool mIsDropped = false, mIsOld = false; // what is being read; the latter: since before it opened
    bool mIsRead = false;                    // the one code for which it opened
};

} // namespace UI
} // namespace Ordova
