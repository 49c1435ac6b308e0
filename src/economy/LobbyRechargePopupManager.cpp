#include "economy/LobbyRechargePopupManager.h"
#include <algorithm>
#include <utility>

namespace Ordova {
inline namespace UI {
using OrdovaService::Guid;

void LobbyRechargePopupManager::SaveOutOfChargeItems(const std::vector<Guid> &items) {
    for (const Guid &item : items)
        if (!std::ranges::count(PendingOutOfChargeItems, item) && !std::ranges::count(mOffered, item))
            PendingOutOfChargeItems.push_back(item);
}
void LobbyRechargePopupManager::RemoveOutOfChargeItem(const Guid &item) {
    std::erase(PendingOutOfChargeItems, item);
    std::erase(mOffered, item);
}
void LobbyRechargePopupManager::OfferIsMade() {
    std::ranges::move(std::exchange(PendingOutOfChargeItems, {}), std::back_inserter(mOffered));
}

} // namespace UI
} // namespace Ordova
