#include "social/SocialPanels.h"
#include "foundation/ui/PanelRegistry.h"

namespace Ordova {

void AddSocialPanels(PanelRegistry &) {}

} // namespace Ordova
