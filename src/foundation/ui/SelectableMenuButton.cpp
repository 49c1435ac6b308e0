#include "foundation/ui/SelectableMenuButton.h"

namespace Ordova {
inline namespace UI {

void SelectableMenuButton::Focused(bool focus) {
    if (BackLight) BackLight->SetActive(focus);
}

} // namespace UI
} // namespace Ordova
