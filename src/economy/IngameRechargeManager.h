#pragma once
#include "backend/contracts/ItemData.h"
#include "match/Forward.h"
#include <map>

namespace Ordova {
inline namespace UI {

// Counts the charges that this device's player uses up in one match. Only a match against a computer opponent
// that the backend chose costs any; there the client counts, one charge a shot from each charged item.
class IngameRechargeManager {
public:
    explicit IngameRechargeManager(V2VantikGameManager &gameManager) : mGameManager(gameManager) {}

    void SpendItemCharges(); // after each shot of this device's player that was really played
    const std::map<OrdovaService::Guid, int> &SpentItemCharges() const { return mSpentItemCharges; }

private:
    V2VantikGameManager &mGameManager;
    std::map<OrdovaService::Guid, int> mSpentItemCharges;
};

} // namespace UI
} // namespace Ordova
