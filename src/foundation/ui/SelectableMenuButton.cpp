#include "foundation/ui/SelectableMenuButton.h"

namespace Ordova::inline UI {

void SelectableMenuButton::Focused(bool focus) {
    if (BackLight) BackLight->SetActive(focus);
}

} // namespace Ordova::inline UI
