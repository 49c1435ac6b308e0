#pragma once
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"

namespace Engine {
class MeshRenderer;
}
namespace Ordova {

// A pulsing ring on the cloth below a ball that may be hit. Its object shows it with a MeshRenderer.
class V2BallIndicator : public VantikBehaviour {
public:
    static constexpr double MaxAlpha = 0.7, MinAlpha = 0.1, AlphaSpeed = 1; // a second
    static constexpr double MinPosY = 0.1;                                  // units above the bed

    bool IsEnabled() const;
    void EnableIndicator(Engine::Vector3 position, double renderScaleMultiplier); // drawn position, metres
    void DisableIndicator();

    void OnCreate() override;
    void OnFrame() override;

private:
    void Show(bool show);
    Engine::Ref<Engine::MeshRenderer> mRing;
    double mAlpha = MinAlpha;
    bool mAlphaIncrease = true;
};

} // namespace Ordova
