/*
 * Declares the call that registers the minigame panels with a registry.
 */
#pragma once

namespace Ordova {
inline namespace UI {
class PanelRegistry;
}

void AddMinigamePanels(PanelRegistry &panels);

} // namespace Ordova
