#pragma once
#include "table/CueStickEffect.h"

namespace Engine {
class ParticleSystem;
}
namespace Ordova {
inline namespace UI {

// An aura that grows thicker the farther the cue is pulled back.
class WendrelCueEffect : public CueStickEffect {
public:
    Engine::Ref<Engine::ParticleSystem> Aura;

    void OnFrame() override;

private:
    double mLastDistance = 0;
};

} // namespace UI
} // namespace Ordova
