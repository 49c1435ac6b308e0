#pragma once
#include "backend/PlayerData.h"
#include "backend/RootService.h"

namespace Ordova {

// Fetches the models of the cues that the two players of a match use. PlayerData holds them; where there is
// none, or as long as it loads, the default cue is shown.
class EquippedItems : public RootService<EquippedItems> {
public:
    void SetEquippedItems(); // of the match that is entered
    // Their cues changed during the match. nullptr: the default cue.
    void UpdateEquippedCuestickModel(const OrdovaService::UserItemData *player,
                                     const OrdovaService::UserItemData *opponent);

private:
    void Download(EquippedItemData PlayerData::*side, const OrdovaService::UserItemData *cue);
};

} // namespace Ordova
