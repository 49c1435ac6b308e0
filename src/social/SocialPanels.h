/*
 * Lets AddAllPanels enter the social screens without knowing their classes.
 */
#pragma once

namespace Ordova {
inline namespace UI {
class PanelRegistry;
}

void AddSocialPanels(PanelRegistry &panels);

} // namespace Ordova
