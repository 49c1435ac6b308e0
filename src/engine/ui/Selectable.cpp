#include "engine/ui/Selectable.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Painter.h"

namespace Engine {

bool Selectable::IsSelected() const {
    const Interface *interface = World().Try<Interface>();
    return interface && interface->Selected() == this;
}

unsigned Selectable::Forms() const {
    unsigned forms = Widget::Forms();
    const bool shown = IsSelected() && World().Get<Interface>().ShowsSelection();
    if (shown && (Interactable || Browsable)) forms |= 1u << LookForms::Selected;
    if (!Interactable) return forms | 1u << LookForms::Disabled;
    if (mHovered) forms |= 1u << LookForms::Over;
    if (mPressed && mHovered) forms |= 1u << LookForms::Down;
    return forms;
}

// Pictures on it would cover the frame that shows that it is selected.
void Selectable::OnDrawAbove(Painter &painter) {
    if (!(Forms() & 1u << LookForms::Selected)) return;
    painter.Box({0, 0, Bounds().Width, Bounds().Height}, Transparent, Transparent, Style().Radius.value_or(0),
                {Colors().Edge, Style().EdgeWidth.value_or(1.5f)});
}

} // namespace Engine
