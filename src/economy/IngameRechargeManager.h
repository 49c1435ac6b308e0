#pragma once
#include "backend/contracts/ItemData.h"
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include <map>

namespace Ordova {
inline namespace UI {

// Counts the charges that this device's player uses up in one match. Only a match against a computer opponent
// that the backend chose costs any; there the client counts, one charge a shot from each charged item. A
// component of the game manager's object.
class IngameRechargeManager : public VantikBehaviour {
public:
    void OnCreate() override;
    const std::map<OrdovaService::Guid, int> &SpentItemCharges() const { return mSpentItemCharges; }

private:
    void SpendItemCharges();

    Engine::Ref<V2VantikGameManager> mGameManager;
    std::map<OrdovaService::Guid, int> mSpentItemCharges;
};

} // namespace UI
} // namespace Ordova
