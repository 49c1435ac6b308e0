#include "engine/ui/Selectable.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"

namespace Engine {

bool Selectable::IsSelected() const {
    const Interface *interface = World().Try<Interface>();
    return interface && interface->Selected() == this;
}

unsigned Selectable::Forms() const {
    unsigned forms = Widget::Forms();
    if (!Interactable) return forms | 1u << LookForms::Disabled;
    if (mHovered) forms |= 1u << LookForms::Over;
    if (mPressed && mHovered) forms |= 1u << LookForms::Down;
    if (IsSelected() && World().Get<Interface>().ShowsSelection()) forms |= 1u << LookForms::Selected;
    return forms;
}

} // namespace Engine
