#include "season/SeasonPanels.h"
#include "foundation/ui/PanelRegistry.h"
#include "season/PurchaseRankAndRewardPanel.h"
#include "season/ReplaceMissionPanel.h"
#include "season/VantikPassAboutPanel.h"
#include "season/VantikPassPromisePanel.h"
#include "season/VantikPassRewardPanel.h"
#include "season/VantikPassSeasonStartPanel.h"
#include "season/VantikPassUpgradedPanel.h"

namespace Ordova {

void AddSeasonPanels(PanelRegistry &panels) {
    panels.Add<VantikPassRewardPanel>(PanelType::VantikPassReward);
    panels.Add<PurchaseRankAndRewardPanel>(PanelType::VantikPassPurchaseRankAndRewardPanel);
    panels.Add<VantikPassSeasonStartPanel>(PanelType::VantikPassSeasonStartPanel);
    panels.Add<VantikPassPromisePanel>(PanelType::VantikPassPromisePanel);
    panels.Add<VantikPassAboutPanel>(PanelType::VantikPassAboutPanel);
    panels.Add<VantikPassUpgradedPanel>(PanelType::VantikPassUpgradedPanel);
    panels.Add<ReplaceMissionPanel>(PanelType::ReplaceMissionPanel);
}

} // namespace Ordova
