#pragma once
#include "table/DisciplineBall.h"

namespace Engine {
class TrailRenderer;
}

namespace Ordova {

// One of the three balls of carom and three-cushion.
class V2CaromBall : public DisciplineBall {
public:
    OrdovaNetwork::CaromBallType BallType = OrdovaNetwork::CaromBallType::None; // set by the table

    void EnableTrailRenderer();
    void DisableTrailRenderer(); // clears the trail, too

    void InitReferences(TableMatch &match) override;
    int Identify() override { return int(BallType); }
    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;

private:
    CaromBallTrace &Trace() const;
    bool IsCurrentCueBall() const;
    void MarkStart();
    void OnContact(const Engine::Contact &contact);

    Engine::Ref<Engine::TrailRenderer> mTrailRenderer;
};

} // namespace Ordova
