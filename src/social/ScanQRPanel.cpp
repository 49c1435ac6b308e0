/*
 * Looks for a QR code in camera pictures or a dropped file and reports the first text found.
 * OnFrame drives it: it starts a reading through ReadQR, polls the future in later frames without
 * waiting, and hands the result to Take. Flags record whether a result comes from a dropped file,
 * dates from before the panel opened, or comes after a code was found.
 */
#include "social/ScanQRPanel.h"
#include "engine/input/Input.h"
#include "engine/storage/Files.h"
#include "foundation/Localization.h"
#include "social/DeviceCameraController.h"
#include "social/QRCode.h"

namespace Ordova {
inline namespace UI {

void ScanQRPanel::Initialize(PanelOwner &owner, Ordova::PanelType panelType) {
    PopupPanel::Initialize(owner, panelType);
    ShowOption = ShowPanelOption::PopupHidePrevious;
}

void ScanQRPanel::OnCreate() {
    mCamera = gameObject().Add<DeviceCameraController>(
        [this](DeviceCameraController &camera) { camera.Image = View.Camera; });
    DefaultHighlightedButton = View.Close;
    View.Close->Clicked.Add(this, &ScanQRPanel::OnCloseButtonClicked);
    View.Switch->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        mOwner->PlaySound(SoundType::ButtonClick, true);
        mCamera->SwitchCamera();
    });
}

void ScanQRPanel::OnShown(bool visibleAtBackground) {
    PopupPanel::OnShown(visibleAtBackground);
    mIsRead = false;
    // A reading left over from an earlier opening would otherwise count as an answer to this one;
    // OnFrame discards its result.
    if (!visibleAtBackground) mIsOld = mReading.valid();
    mCamera->OpenBackCamera();
}
void ScanQRPanel::OnHide() {
    PopupPanel::OnHide();
    mCamera->StopCamera();
}

void ScanQRPanel::OnFrame() {
    View.Hint->Object().SetActive(!mCamera->HasCamera());
    View.Switch->Object().SetActive(mCamera->HasSeveral());
    const bool reads = IsActive && !mIsRead; // not while it fades
    if (const std::string &file = World().Get<Engine::Input>().DroppedFile(); reads && !file.empty()) {
        mIsDropped = true;
        // The path is copied because decoding runs on another thread, beyond this frame. A camera
        // reading in progress is replaced and its result lost.
        return ReadQR([file]() -> Engine::PicturePtr {
            const auto bytes = Engine::ReadFile(file);
            return bytes ? Engine::Picture::Decode(*bytes) : nullptr;
        });
    }
    if (mReading.valid()) {
        if (mReading.wait_for(std::chrono::seconds(0)) != std::future_status::ready) return;
        // get() leaves the future invalid, which lets the next frame start on a new picture.
        const auto text = mReading.get();
        const bool wasDropped = std::exchange(mIsDropped, false);
        if (reads && !mIsOld) Take(text, wasDropped);
        mIsOld = false;
        return;
    }
    if (!reads) return;
    if (const Engine::PicturePtr picture = mCamera->Latest()) ReadQR([picture] { return picture; });
}

void ScanQRPanel::ReadQR(const std::function<Engine::PicturePtr()> &source) {
    mIsOld = false;
    mReading = std::async(std::launch::async, [source]() -> std::optional<std::string> {
        const Engine::PicturePtr picture = source();
        return picture ? QRCode::Decode(*picture) : std::nullopt;
    });
}

void ScanQRPanel::Take(const std::optional<std::string> &text, bool wasDropped) {
    // A camera picture without a code simply gives way to the next; only a dropped file gets an
    // answer, also when it could not be decoded.
    if (!text && wasDropped)
        mOwner->ShowMessageBox({.Title = Localization::Localize("ID_ScanQR"),
                                .Description = Localization::Localize("ID_NoCodeThere"),
                                .Buttons = {{Localization::Localize("ID_Ok")}}});
    if (!text) return;
    // Set before Close, so that OnFrame starts no further reading while the panel fades.
    mIsRead = true;
    Close();
    OnScanningSuccessful(*text);
}

} // namespace UI
} // namespace Ordova
