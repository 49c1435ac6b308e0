#include "engine/ui/Button.h"

namespace Engine {

void Button::Click() {
    if (Live() && InteractableInGroups()) Clicked();
}

} // namespace Engine
