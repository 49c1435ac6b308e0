#pragma once
#include "engine/core/ObjectTemplate.h"
#include <memory>

namespace OrdovaService {
struct UserItemData;
}

namespace Ordova {

// A player's cue in the current match.
struct EquippedItemData {
    std::shared_ptr<const OrdovaService::UserItemData> EquippedCueStick; // none: the default cue
    Engine::ObjectTemplate EquippedCueStickModel; // makes that cue; empty until it has loaded
};

} // namespace Ordova
