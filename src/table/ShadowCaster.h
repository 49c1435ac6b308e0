#pragma once
#include "engine/core/ObjectTemplate.h"
#include "foundation/MatchKinds.h"
#include "foundation/VantikBehaviour.h"
#include "table/FrameOrder.h"

namespace Engine {
class ContactShadow;
}
namespace Ordova {
class V2Instantiator;

// Keeps the shadow of a drawn ball on the cloth below it: fainter the higher the ball is, none beside the
// table. Sits on the drawn ball; the shadow is an object of its own with a ContactShadow.
class ShadowCaster : public VantikBehaviour {
public:
    static constexpr int AfterOrder = ShadowOrder;
    static constexpr double RestingAlpha = 0.744; // of a ball that lies on the cloth

    Engine::ObjectTemplate ShadowTemplate; // no shadow without it
    bool IsEnabled = true;

    void EnableShadow() { IsEnabled = true; }
    void DisableShadow() { IsEnabled = false; }
    void Initialize(GameType gameType); // once the table stands

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnDestroy() override;
    void OnAfterFrame() override;

private:
    Engine::Ref<V2Instantiator> mTable;
    Engine::Ref<Engine::SceneObject> mShadowTransform;
    Engine::Ref<Engine::ContactShadow> mSpriteRenderer;
    double mBallYPosition = 0;   // height at which the shadow lies
    double mMaxX = 0, mMaxZ = 0; // the bed, less half a ball: there is no shadow beyond
};

} // namespace Ordova
