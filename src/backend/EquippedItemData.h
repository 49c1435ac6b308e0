#pragma once
#include "backend/contracts/ItemData.h"
#include "engine/core/ObjectTemplate.h"

namespace Ordova {

// A player's cue in the current match.
struct EquippedItemData {
    std::optional<OrdovaService::UserItemData> EquippedCueStick;
    Engine::ObjectTemplate EquippedCueStickModel; // makes that cue; empty until it has loaded
};

} // namespace Ordova
