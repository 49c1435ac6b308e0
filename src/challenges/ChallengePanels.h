#pragma once

namespace Ordova {
inline namespace UI {
class PanelRegistry;
}

void AddChallengePanels(PanelRegistry &panels);

} // namespace Ordova
