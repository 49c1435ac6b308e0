#include "economy/LobbyRechargePopupManager.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

void LobbyRechargePopupManager::SaveOutOfChargeItems(const std::vector<OrdovaService::Guid> &items) {
    for (const OrdovaService::Guid &item : items)
        if (!std::ranges::count(PendingOutOfChargeItems, item)) PendingOutOfChargeItems.push_back(item);
}

} // namespace UI
} // namespace Ordova
