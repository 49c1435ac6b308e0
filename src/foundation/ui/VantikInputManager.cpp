#include "foundation/ui/VantikInputManager.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "engine/ui/ListView.h"
#include "engine/ui/PadKey.h"
#include "foundation/CrossPlatformInput.h"

namespace Ordova {

void VantikInputManager::OnCreate() {
    World().Get<Engine::Interface>().Hovered.Add(this, [this](Engine::Selectable &control) {
        const bool touched = CrossPlatformInput::CurrentInputMethod().GetPrimaryHitInput(); // also in a menu
        const auto before = std::exchange(mPressed, touched ? &control : nullptr);
        const bool isStillThere = before.Get() == &control; // the mouse that clicked it moves on
        const bool silent = touched || isStillThere || control.Object().Tag == "NoPointerEnterSound";
        if (!silent && PlayMouseOver) PlayMouseOver();
    });
}

void VantikInputManager::OnFrame() {
    using In = CrossPlatformInput;
    using enum GamePadActionType;
    auto &interface = World().Get<Engine::Interface>();
    if (In::GetPrimaryHitInputUp()) interface.Select(nullptr);
    const bool wasTyping = std::exchange(mIsTyping, interface.Typing() != nullptr);
    if (wasTyping || mIsTyping) return; // escape ends the writing, and no more

    static constexpr struct {
        bool (*IsPressed)();
        GamePadActionType Type;
        std::string_view Key = ""; // in layouts
    } buttons[] = {
        // the first one pressed wins
        {In::GetSubmitButtonDown, Submit},
        {In::GetOptionButtonDown, Option, "option"},
        {In::GetInfoButtonDown, Info, "info"},
        {In::GetLeftShoulderButtonDown, L1, "l1"},
        {In::GetRightShoulderButtonDown, R1, "r1"},
        {In::GetRightThumbstickButtonDown, R3, "r3"},
        {In::GetLeftThumbstickButtonDown, L3, "l3"},
        {In::GetDPadRightButtonDown, DPadRight, "right"},
        {In::GetDPadLeftButtonDown, DPadLeft, "left"},
        {In::GetDPadUpButtonDown, DPadUp, "up"},
        {In::GetDPadDownButtonDown, DPadDown, "down"},
        {In::GetMenuButtonDown, Menu, "menu"},
        {In::GetBackButtonDown, Cancel},
        {In::GetRightThumbstickMovedLeft, R_X0},
        {In::GetRightThumbstickMovedRight, R_X1},
    };
    for (const auto &[isPressed, type, key] : buttons) {
        if (!isPressed()) continue;
        if (type == Cancel && OnBack && OnBack()) return;
        if (!sCurrent || !sCurrent->Run(type)) PressControl(key);
        return;
    }
}

// Those that can be used, here and below. What the rows of a list hold counts within its row only.
static void FindControls(const Engine::SceneObject &object, std::string_view key,
                         std::vector<Engine::Selectable *> &found) {
    if (object.Find<Engine::ListView>()) return;
    const auto *pad = object.Find<Engine::PadKey>();
    auto *control = pad && pad->Name == key ? object.Find<Engine::Selectable>() : nullptr;
    if (control && control->Live() && control->InteractableInGroups()) found.push_back(control);
    for (const Engine::SceneObject *child : object.Children()) FindControls(*child, key, found);
}

// The one that is nearest to what is selected; none, if several are.
void VantikInputManager::PressControl(std::string_view key) {
    if (key.empty()) return;
    const Engine::Selectable *selected = World().Get<Engine::Interface>().Selected();
    std::vector<Engine::Selectable *> found;
    const Engine::SceneObject *around = selected ? &selected->Object() : &gameObject();
    for (; around && found.empty(); around = around->Parent()) FindControls(*around, key, found);
    if (found.size() == 1) found.front()->OnSubmit();
}

} // namespace Ordova
