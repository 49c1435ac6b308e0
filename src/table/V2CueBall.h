#pragma once
#include "foundation/VantikBehaviour.h"
#include "table/CueStroke.h"
#include "table/Forward.h"
#include "table/SyncData.h"
#include <optional>

namespace Engine {
struct Contact;
class LineRenderer;
} // namespace Engine

namespace Ordova {
class SynchronizedRenderObject;

// Makes a ball a cue ball: turns a shot into motion in the next physics step, and tells the match what the
// cue ball meets. Carom tables have two.
class V2CueBall : public VantikBehaviour, public CueStroke {
public:
    void InitReferences(TableMatch &match);
    void Hit(const OrdovaNetwork::HitBallData &shot); // nothing without power

    virtual double GetRadius() const;
    V2Ball &BallScript() const { return *mBallScript; }
    Ordova::BallState BallState() const;
    Engine::Transform &OrbitTarget() const { return transform(); }
    SynchronizedRenderObject &SyncRendererObject() const; // the drawn ball
    Engine::Transform &RendererTransform() const;

    void DrawHelperLine(Engine::Vector3 position); // from the drawn cue ball, in metres
    void DisableHelperLine();

    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;

private:
    void OnContact(const Engine::Contact &contact);
    void OnTrigger(Engine::SceneObject &trigger);
    void ReportTouchingBall(Engine::Vector3 direction);

    Engine::Ref<TableMatch> mMatch;
    Engine::Ref<V2Ball> mBallScript;
    Engine::Ref<Engine::LineRenderer> mLineRenderer; // of the drawn ball
    std::optional<OrdovaNetwork::HitBallData> mHitRequest;
};

} // namespace Ordova
