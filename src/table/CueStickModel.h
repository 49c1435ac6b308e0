#pragma once
#include "table/CueStickEffect.h"

namespace Ordova {

// A visible cue with its effects.
class CueStickModel : public VantikBehaviour {
public:
    std::vector<Engine::Ref<CueStickEffect>> CueStickEffects;

    void Initialize(TableMatch &match); // hides it
    void ChargeEffects();
};

} // namespace Ordova
