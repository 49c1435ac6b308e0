#pragma once

namespace Ordova {
inline namespace UI {
class PanelRegistry;
}

void AddAllPanels(PanelRegistry &panels); // the screens of every room: a new room adds its line here

} // namespace Ordova
