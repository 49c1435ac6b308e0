#pragma once
#include "engine/ui/Picture.h"
#include "table/CueStickEffect.h"

namespace Ordova {

// A visible cue: its picture for the power bar and its effects.
class CueStickModel : public VantikBehaviour {
public:
    Engine::PicturePtr GuiTexture;
    std::vector<Engine::Ref<CueStickEffect>> CueStickEffects;

    void Initialize(V2VantikGameManager &gameManager); // hides it
    void ChargeEffects();
};

} // namespace Ordova
