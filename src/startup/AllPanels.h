#pragma once

namespace Ordova {
inline namespace UI {
class PanelRegistry;
}

void AddAllPanels(PanelRegistry &panels); // screens and services of every room, lower ones first

} // namespace Ordova
