#include "table/CaromBallTrace.h"
#include "table/V2CaromBall.h"
#include "table/V2CueBall.h"

namespace Ordova {
using Engine::SceneObject;
using OrdovaNetwork::CaromBallType;

void CaromBallTrace::EnableBallTrace(V2CueBall &cueBall) {
    cueBall.Object().Find<V2CaromBall>()->EnableTrailRenderer();
}

void CaromBallTrace::DisableBallTrace() {
    std::vector<V2CaromBall *> balls;
    Object().FindAll(balls);
    for (V2CaromBall *ball : balls) ball->DisableTrailRenderer();
    DeactivateAllGhostBall();
}

void CaromBallTrace::DeactivateAllGhostBall() {
    for (auto type : {CaromBallType::White, CaromBallType::Yellow, CaromBallType::Red})
        if (SceneObject *ghost = GetGhostBall(type)) ghost->SetActive(false);
}

void CaromBallTrace::ActivateGhostBall(SceneObject &ball, Engine::Vector3 position) {
    SceneObject *ghost = GetGhostBall(ball.Find<V2CaromBall>()->BallType);
    if (!ghost || ghost->ActiveSelf()) return;
    ghost->Transform.SetPosition(position);
    ghost->SetActive(true);
}

SceneObject *CaromBallTrace::GetGhostBall(CaromBallType type) const {
    switch (type) {
    case CaromBallType::White: return WhiteGhostBall.Get();
    case CaromBallType::Yellow: return YellowGhostBall.Get();
    case CaromBallType::Red: return RedGhostBall.Get();
    default: return nullptr;
    }
}

} // namespace Ordova
