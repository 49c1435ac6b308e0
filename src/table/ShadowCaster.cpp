#include "table/ShadowCaster.h"
#include "engine/core/World.h"
#include "engine/physics/StillColliders.h"
#include "engine/render/ContactShadow.h"
#include "table/V2Instantiator.h"

namespace Ordova {
using Engine::Vector3;

void ShadowCaster::OnCreate() {
    if (!ShadowTemplate) return;
    mTable = World().FindComponent<V2Instantiator>();
    if (mTable) mTable->OnInitialized.Add(this, &ShadowCaster::Initialize);
}

void ShadowCaster::Initialize(GameType gameType) {
    const Vector3 place = transform().Position();
    mShadowTransform = ShadowTemplate(*gameObject().Parent());
    mSpriteRenderer = mShadowTransform->Find<Engine::ContactShadow>();
    Engine::Transform &shadow = mShadowTransform->Transform;
    mBallYPosition = shadow.Position().y;
    shadow.SetPosition(place);
    if (IsSnooker(gameType)) shadow.LocalScale *= 0.8;

    const auto &bed = *mTable->CurrentRenderedBase;
    const Vector3 size = bed.Find<Engine::BoxCollider>()->Size * bed.Transform.Scale();
    mMaxX = (size.x - transform().LocalScale.x) / 2;
    mMaxZ = (size.z - transform().LocalScale.x) / 2;
}

void ShadowCaster::OnAfterFrame() {
    if (!mShadowTransform) return;
    const Vector3 place = transform().Position();
    const double alpha = RestingAlpha - Engine::InverseLerp(mBallYPosition, 1.5, place.y);
    mSpriteRenderer->Strength = std::max(alpha, 0.) / RestingAlpha;
    const bool above = std::abs(place.x) <= mMaxX && std::abs(place.z) <= mMaxZ && place.y >= 0;
    mShadowTransform->SetActive(above && IsEnabled);
    mShadowTransform->Transform.SetPosition({place.x, mBallYPosition, place.z});
}

void ShadowCaster::OnEnable() {
    if (mShadowTransform) mShadowTransform->SetActive(true);
}

void ShadowCaster::OnDisable() {
    if (mShadowTransform) mShadowTransform->SetActive(false);
}

void ShadowCaster::OnDestroy() {
    if (mShadowTransform) mShadowTransform->Destroy();
}

} // namespace Ordova
