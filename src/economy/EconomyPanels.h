#pragma once

namespace Ordova {
inline namespace UI {
class PanelRegistry;
}

void AddEconomyPanels(PanelRegistry &panels); // to those of the lobby

} // namespace Ordova
