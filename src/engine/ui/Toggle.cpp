/*
 * Switches a toggle and keeps its group to one: its own state is set before the others go off, so
 * their handlers already see it on.
 */
#include "engine/ui/Toggle.h"

namespace Engine {

void Toggle::SetOn(bool on) {
    if (on == On) return;
    On = on;
    if (on && Group) {
        std::vector<Toggle *> toggles;
        Group->Object().FindAll(toggles);
        // Handlers may destroy toggles during the loop, hence references that are checked.
        std::vector<Ref<Toggle>> others(toggles.begin(), toggles.end());
        for (const Ref<Toggle> &other : others)
            if (other && other.Get() != this && other->Group == Group) other->SetOn(false);
    }
    Changed(On);
}

void Toggle::OnSubmit() {
    if (!Live() || !InteractableInGroups() || (Group && On)) return;
    SetOn(!On);
}

} // namespace Engine
