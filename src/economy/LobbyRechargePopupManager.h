#pragma once
#include "backend/RootService.h"
#include "protocol/Basics.h"
#include <vector>

namespace Ordova {
inline namespace UI {

// Things that ran dry in matches of this run, the first one first. The lobby offers to recharge them, once
// each time that one ran dry: whoever leaves it empty isn't asked again after each match.
class LobbyRechargePopupManager : public RootService<LobbyRechargePopupManager> {
public:
    std::vector<OrdovaService::Guid> PendingOutOfChargeItems;

    void SaveOutOfChargeItems(const std::vector<OrdovaService::Guid> &items); // each once
    void RemoveOutOfChargeItem(const OrdovaService::Guid &item);              // it was recharged, or is gone
    void OfferIsMade();                                                       // for all that are pending

private:
    std::vector<OrdovaService::Guid> mOffered; // and empty ever since
};

} // namespace UI
} // namespace Ordova
