#include "foundation/ui/VantikInputManager.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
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

    static constexpr std::pair<bool (*)(), GamePadActionType> buttons[] = {
        // the first one pressed wins
        {In::GetSubmitButtonDown, Submit},
        {In::GetOptionButtonDown, Option},
        {In::GetInfoButtonDown, Info},
        {In::GetLeftShoulderButtonDown, L1},
        {In::GetRightShoulderButtonDown, R1},
        {In::GetRightThumbstickButtonDown, R3},
        {In::GetLeftThumbstickButtonDown, L3},
        {In::GetDPadRightButtonDown, DPadRight},
        {In::GetDPadLeftButtonDown, DPadLeft},
        {In::GetDPadUpButtonDown, DPadUp},
        {In::GetDPadDownButtonDown, DPadDown},
        {In::GetMenuButtonDown, Menu},
        {In::GetBackButtonDown, Cancel},
        {In::GetRightThumbstickMovedLeft, R_X0},
        {In::GetRightThumbstickMovedRight, R_X1},
    };
    for (auto &[pressed, type] : buttons) {
        if (!pressed()) continue;
        if (type == Cancel && OnBack && OnBack()) return;
        if (sCurrent) sCurrent->Run(type);
        return;
    }
}

} // namespace Ordova
