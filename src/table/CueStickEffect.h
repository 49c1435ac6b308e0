#pragma once
#include "engine/core/ObjectTemplate.h"
#include "foundation/VantikBehaviour.h"

namespace Ordova {
class TableMatch;
class WebApiConnection;
inline namespace UI {

// Something special about a cue model. Charged whenever the model is shown, it answers the next shot once.
class CueStickEffect : public VantikBehaviour {
public:
    Engine::ObjectTemplate OnHitEffectPrefab; // appears where the cue met the ball

    virtual void Initialize(TableMatch &match);
    virtual void Initialize(WebApiConnection &) {} // outside a match
    virtual void Charge();
    virtual void OnHit();

    void OnDestroy() override;

protected:
    Engine::Ref<TableMatch> mMatch;
    bool IsOwnTurn() const;       // of this device's player
    double CueDistance() const;   // from the cue ball, in units: 2 at rest, 8 fully pulled back
    double OpponentPower() const; // 0..1, as his power bar shows it

private:
    void Discharge();
    Engine::Ref<Engine::SceneObject> mLastHitEffect;
};

} // namespace UI
} // namespace Ordova
