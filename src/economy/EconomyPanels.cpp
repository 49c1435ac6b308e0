#include "economy/EconomyPanels.h"
#include "economy/BuyEnergyPanel.h"
#include "economy/CueInspectPanel.h"
#include "economy/CurrencyInfoPanel.h"
#include "economy/EquipmentInfoPanel.h"
#include "economy/ExpiredItemsPanel.h"
#include "economy/InventoryPanel.h"
#include "economy/ItemDetailPopupPanel.h"
#include "economy/ItemRechargePanel.h"
#include "economy/LobbyPurchases.h"
#include "economy/OpenChestPanel.h"
#include "economy/PaymentPanel.h"
#include "economy/PurchasePanel.h"
#include "economy/RookiePackPanel.h"
#include "economy/VIPPanel.h"
#include "foundation/ui/PanelRegistry.h"

namespace Ordova {

void AddEconomyPanels(PanelRegistry &panels) {
    panels.Add<InventoryPanel>(PanelType::Inventory);
    panels.Add<EquipmentInfoPanel>(PanelType::EquipmentInfo);
    panels.Add<CueInspectPanel>(PanelType::CueInspectPanel);
    panels.Add<PaymentPanel>(PanelType::BuyChipPanel);
    panels.Add<PaymentPanel>(PanelType::BuyGoldPanel);
    panels.Add<CurrencyInfoPanel>(PanelType::CurrencyInfoPanel);
    panels.Add<OpenChestPanel>(PanelType::OpenChestPanel);
    panels.Add<ItemDetailPopupPanel>(PanelType::ItemDetailPopupPanel);
    panels.Add<ExpiredItemsPanel>(PanelType::ExpiredItemsPanel);
    panels.Add<ItemRechargePanel>(PanelType::ItemRecharge);
    panels.Add<RookiePackPanel>(PanelType::RookiePackPanel);
    panels.Add<BuyEnergyPanel>(PanelType::BuyEnergyPanel);
    panels.Add<VIPPanel>(PanelType::VIPPanel);
    panels.Add<PurchasePanel>(PanelType::PurchasePanel);
    panels.AddService<LobbyPurchases>();
}

} // namespace Ordova
