#include "table/CueStickEffect.h"
#include "match/V2PlayerManager.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"
#include "table/V2MouseOrbiter.h"
#include "table/V2PowerController.h"

namespace Ordova {
inline namespace UI {
using Engine::SceneObject;
using Engine::Vector3;

void CueStickEffect::Initialize(V2VantikGameManager &gameManager) {
    mGameManager = gameManager;
}

void CueStickEffect::Charge() {
    if (!mGameManager) return;
    Discharge();
    mGameManager->Cue->CueBallHit.Add(this, &CueStickEffect::OnHit);
}

void CueStickEffect::Discharge() {
    if (mGameManager && mGameManager->Cue) mGameManager->Cue->CueBallHit.Remove(this);
}

bool CueStickEffect::IsOwnTurn() const {
    return mGameManager->GamePlayerManager && mGameManager->GamePlayerManager->IsItMyTurn();
}

double CueStickEffect::CueDistance() const {
    return mGameManager->Cue->CueOrbiter->Distance;
}

double CueStickEffect::OpponentPower() const {
    return mGameManager->IngameUIManager->PowerController->PowerSync();
}

void CueStickEffect::OnDestroy() {
    Discharge();
}

void CueStickEffect::OnHit() {
    Discharge();
    if (mLastHitEffect) mLastHitEffect->Destroy();
    mLastHitEffect = nullptr;
    if (!OnHitEffectPrefab) return;
    SceneObject &effect = OnHitEffectPrefab(gameObject());
    mLastHitEffect = effect;
    const Vector3 way =
        mGameManager->Cue->TheCueBall->RendererTransform().Position() - transform().Position();
    effect.Transform.SetPosition(effect.Transform.Position() + Engine::Normalized(way) * CueDistance() *
                                                                   mGameManager->RenderScaleMultiplier());
    SceneObject *top = &gameObject();
    while (top->Parent() && top->Parent()->Parent())
        top = top->Parent(); // of the scene, which the world's root holds
    effect.SetParent(*top);
    effect.SetActive(true);
}

} // namespace UI
} // namespace Ordova
