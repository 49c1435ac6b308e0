#include "table/V2BallIndicator.h"
#include "engine/core/World.h"
#include "engine/render/MeshRenderer.h"

namespace Ordova {
using Engine::Vector3;

void V2BallIndicator::OnCreate() {
    mRing = gameObject().Find<Engine::MeshRenderer>();
    Show(false);
}

void V2BallIndicator::Show(bool show) {
    if (mRing->Enabled() != show) mRing->SetEnabled(show);
}

bool V2BallIndicator::IsEnabled() const {
    return mRing && mRing->Enabled();
}

void V2BallIndicator::EnableIndicator(Vector3 position, double renderScaleMultiplier) {
    transform().SetPosition({position.x, MinPosY * renderScaleMultiplier, position.z});
    mAlpha = MinAlpha;
    mAlphaIncrease = true;
    Show(true);
}

void V2BallIndicator::DisableIndicator() {
    Show(false);
}

void V2BallIndicator::OnFrame() {
    static const Engine::ShaderProperty PropertyID("_TintColor");
    if (!IsEnabled()) return;
    if (mAlpha < MinAlpha) {
        mAlpha = MinAlpha;
        mAlphaIncrease = true;
    } else if (mAlpha > MaxAlpha) {
        mAlpha = MaxAlpha;
        mAlphaIncrease = false;
    }
    mAlpha += (mAlphaIncrease ? 1 : -1) * AlphaSpeed * World().FrameTime();
    mRing->Material->Set(PropertyID, Engine::Vector4(1, 1, 1, mAlpha));
}

} // namespace Ordova
