#include "table/CueStickEffect.h"
#include "table/TableMatch.h"
#include "table/V2Cue.h"
#include "table/V2MouseOrbiter.h"

namespace Ordova {
inline namespace UI {
using Engine::SceneObject;

void CueStickEffect::Initialize(TableMatch &match) {
    mMatch = match;
}

void CueStickEffect::Charge() {
    if (!mMatch) return;
    Discharge();
    mMatch->Cue->CueBallHit.Add(this, &CueStickEffect::OnHit);
}

void CueStickEffect::Discharge() {
    if (mMatch && mMatch->Cue) mMatch->Cue->CueBallHit.Remove(this);
}

bool CueStickEffect::IsOwnTurn() const {
    return mMatch->IsItMyTurn();
}

double CueStickEffect::CueDistance() const {
    return mMatch->Cue->CueOrbiter->Distance;
}

double CueStickEffect::OpponentPower() const {
    const auto &pose = mMatch->Cue->ReceivedPose();
    return pose ? pose->Power : 0;
}

void CueStickEffect::OnDestroy() {
    Discharge();
}

void CueStickEffect::OnHit() {
    Discharge();
    if (mLastHitEffect) mLastHitEffect->Destroy();
    mLastHitEffect = nullptr;
    if (!OnHitEffectPrefab || !gameObject().Active()) return; // another cue struck
    SceneObject &effect = OnHitEffectPrefab(gameObject());
    mLastHitEffect = effect;
    // The tip touches the ball by now; the drawn cue follows later in this frame.
    effect.Transform.SetPosition(mMatch->Cue->transform().Position() * mMatch->RenderScaleMultiplier());
    SceneObject *top = &gameObject();
    while (top->Parent() && top->Parent()->Parent())
        top = top->Parent(); // of the scene, which the world's root holds
    effect.SetParent(*top);
    effect.SetActive(true);
}

} // namespace UI
} // namespace Ordova
