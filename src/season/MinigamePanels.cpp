/*
 * Ties each of the three minigame panel types to its class, so that the registry knows which panel
 * belongs to which type.
 */
#include "season/MinigamePanels.h"
#include "foundation/ui/PanelRegistry.h"
#include "season/HiLoPanel.h"
#include "season/LuckySpinPanel.h"
#include "season/MinigamesPanel.h"

namespace Ordova {

void AddMinigamePanels(PanelRegistry &panels) {
    panels.Add<MinigamesPanel>(PanelType::Minigames);
    panels.Add<HiLoPanel>(PanelType::HiLo);
    panels.Add<LuckySpinPanel>(PanelType::LuckySpin);
}

} // namespace Ordova
