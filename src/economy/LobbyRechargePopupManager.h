#pragma once
#include "backend/RootService.h"
#include "protocol/Basics.h"
#include <vector>

namespace Ordova {
inline namespace UI {

// Things that ran dry in matches of this run, the first one first. The lobby offers to recharge them.
class LobbyRechargePopupManager : public RootService<LobbyRechargePopupManager> {
public:
    std::vector<OrdovaService::Guid> PendingOutOfChargeItems;

    void SaveOutOfChargeItems(const std::vector<OrdovaService::Guid> &items); // each once
    void RemoveOutOfChargeItem(const OrdovaService::Guid &item) { std::erase(PendingOutOfChargeItems, item); }
};

} // namespace UI
} // namespace Ordova
