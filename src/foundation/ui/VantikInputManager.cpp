#include "foundation/ui/VantikInputManager.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/ui/Image.h"
#include "engine/ui/Interface.h"
#include "engine/ui/ListView.h"
#include "engine/ui/PadKey.h"
#include "engine/ui/TextField.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/HotkeyImage.h"

namespace Ordova {

void VantikInputManager::OnCreate() {
    auto &interface = World().Get<Engine::Interface>();
    mUsesPad = interface.ShowsSelection() && World().Get<Engine::Input>().PadConnected(); // as before
    interface.Hovered.Add(this, [this](Engine::Selectable &control) {
        const bool touched = CrossPlatformInput::CurrentInputMethod().GetPrimaryHitInput(); // also in a menu
        const auto before = std::exchange(mPressed, touched ? &control : nullptr);
        const bool isStillThere = before.Get() == &control; // the mouse that clicked it moves on
        const bool silent = touched || isStillThere || control.Object().Tag == "NoPointerEnterSound" ||
                            dynamic_cast<Engine::TextField *>(&control);
        if (!silent && PlayMouseOver) PlayMouseOver();
    });
}

namespace {
using In = CrossPlatformInput;
using enum GamePadActionType;
constexpr struct {
    bool (*IsPressed)();
    GamePadActionType Type;
    std::string_view Key = ""; // in layouts
    HotKey Sign = HotKey::None;
} Buttons[] = {
    // the first one pressed wins
    {In::GetSubmitButtonDown, Submit},
    {In::GetOptionButtonDown, Option, "option", HotKey::Option},
    {In::GetInfoButtonDown, Info, "info", HotKey::Info},
    {In::GetLeftShoulderButtonDown, L1, "l1", HotKey::LeftShoulder},
    {In::GetRightShoulderButtonDown, R1, "r1", HotKey::RightShoulder},
    {In::GetRightThumbstickButtonDown, R3, "r3", HotKey::RightThumbstickButton},
    {In::GetLeftThumbstickButtonDown, L3, "l3", HotKey::LeftThumbstickButton},
    {In::GetDPadRightButtonDown, DPadRight, "right", HotKey::DpadRight},
    {In::GetDPadLeftButtonDown, DPadLeft, "left", HotKey::DpadLeft},
    {In::GetDPadUpButtonDown, DPadUp, "up", HotKey::DpadUp},
    {In::GetDPadDownButtonDown, DPadDown, "down", HotKey::DpadDown},
    {In::GetMenuButtonDown, Menu, "menu", HotKey::Menu},
    {In::GetBackButtonDown, Cancel},
    {In::GetRightThumbstickMovedLeft, R_X0},
    {In::GetRightThumbstickMovedRight, R_X1},
};
} // namespace

void VantikInputManager::OnFrame() {
    auto &interface = World().Get<Engine::Interface>();
    if (In::GetPrimaryHitInputUp()) interface.Select(nullptr);
    ShowHotkeys();
    const bool wasTyping = std::exchange(mIsTyping, interface.Typing() != nullptr);
    if (wasTyping || mIsTyping) return; // escape ends the writing, and no more
    for (const auto &[isPressed, type, key, sign] : Buttons) {
        if (!isPressed()) continue;
        if (type == Cancel && OnBack && OnBack()) return;
        if (sCurrent && sCurrent->Run(type)) return;
        if (Engine::Selectable *control = ControlOf(key)) control->OnSubmit();
        return;
    }
}

// Those that can be used, here and below. What the rows of a list hold counts within its row only.
static void FindControls(const Engine::SceneObject &object, std::string_view key,
                         std::vector<Engine::Selectable *> &found) {
    if (object.Find<Engine::ListView>()) return;
    const auto *pad = object.Find<Engine::PadKey>();
    auto *control = pad && pad->Name == key ? object.Find<Engine::Selectable>() : nullptr;
    if (control && control->Live() && control->InteractableInGroups() &&
        !object.World().Get<Engine::Interface>().IsHidden(*control))
        found.push_back(control);
    for (const Engine::SceneObject *child : object.Children()) FindControls(*child, key, found);
}

// The one that is nearest to what is selected; none, if several are.
Engine::Selectable *VantikInputManager::ControlOf(std::string_view key) const {
    if (key.empty()) return nullptr;
    World().Get<Engine::Interface>().Layout(); // shows what lies where
    const Engine::Selectable *selected = World().Get<Engine::Interface>().Selected();
    std::vector<Engine::Selectable *> found;
    const Engine::SceneObject *around = selected ? &selected->Object() : &gameObject();
    for (; around && found.empty(); around = around->Parent()) FindControls(*around, key, found);
    return found.size() == 1 ? found.front() : nullptr;
}

void VantikInputManager::ShowHotkeys() {
    constexpr double between = 0.1; // seconds: often enough for the eye
    const auto &input = World().Get<Engine::Input>();
    const bool usedPad = mUsesPad;
    for (int button = 0; button < int(Engine::PadButton::Count); ++button)
        mUsesPad |= input.Pressed(Engine::PadButton(button));
    mUsesPad &= input.Touches().empty();
    if (usedPad == mUsesPad && (!mUsesPad || World().RealTime() < mNextLook)) return;
    mNextLook = World().RealTime() + between;
    std::erase_if(mHotkeys, [](const auto &image) { return !image; });
    for (const auto &image : mHotkeys) image->Hotkey = HotKey::None;
    for (const auto &button : Buttons)
        if (Engine::Selectable *control = mUsesPad ? ControlOf(button.Key) : nullptr)
            HotkeyOn(*control).Hotkey = button.Sign;
    for (const auto &image : mHotkeys)
        image->Hotkey == HotKey::None ? image->HideHotkey() : image->ShowHotkey();
    std::erase_if(mSigns, [](const auto &sign) { return !sign; });
    for (const auto &sign : mSigns) mUsesPad ? sign->ShowHotkey() : sign->HideHotkey();
}

void VantikInputManager::AddSign(Engine::SceneObject &image, HotKey sign) {
    mSigns.push_back(image.Add<HotkeyImage>([sign](HotkeyImage &made) { made.Hotkey = sign; }));
    mNextLook = 0;
}

HotkeyImage &VantikInputManager::HotkeyOn(Engine::Selectable &control) {
    constexpr float side = 36, over = -16; // at the corner, where neither words nor badges are
    for (const auto &image : mHotkeys)
        if (image->Selectable.Get() == &control) return *image;
    auto &picture = control.Object().Child("Hotkey").Add<Engine::Image>();
    picture.Place.Loose = true;
    picture.Place.Across = picture.Place.Down = Engine::Align::Start;
    picture.Place.X = over;
    const double top = control.ToInside({0, World().Get<Engine::Screen>().Height()}).y; // of the screen
    picture.Place.Y = std::max(over, float(top));
    auto &image = picture.Object().Add<HotkeyImage>([&](HotkeyImage &made) { made.Selectable = control; });
    image.ChangeSize(side);
    mHotkeys.push_back(image);
    return image;
}

} // namespace Ordova
