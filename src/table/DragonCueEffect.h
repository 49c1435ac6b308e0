#pragma once
#include "table/CueStickEffect.h"

namespace Engine {
class ParticleSystem;
}
namespace Ordova {
inline namespace UI {

// Fire that grows brighter the farther the cue is pulled back.
class DragonCueEffect : public CueStickEffect {
public:
    Engine::Ref<Engine::ParticleSystem> FireBreath;
    void OnFrame() override;
};

} // namespace UI
} // namespace Ordova
