#pragma once

namespace Ordova {
inline namespace UI {
class PanelRegistry;
}

void AddSeasonPanels(PanelRegistry &panels);

} // namespace Ordova
