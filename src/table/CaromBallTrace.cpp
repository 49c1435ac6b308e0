#include "table/CaromBallTrace.h"
#include "match/V2PlayerManager.h"
#include "match/V2VantikGameManager.h"
#include "table/V2CaromBall.h"
#include "table/V2CueBall.h"
#include "table/V2Instantiator.h"
#include "table/V2Table.h"

namespace Ordova {
using Engine::SceneObject;
using OrdovaNetwork::CaromBallType;

CaromBallTrace::CaromBallTrace(V2VantikGameManager &gameManager)
    : mVantikGameManager(gameManager), mWhiteBall(gameManager.WhiteBall->gameObject().Find<V2CaromBall>()),
      mYellowBall(gameManager.YellowBall->gameObject().Find<V2CaromBall>()),
      mCaromTable(gameManager.TableInstantiator->SelectedTable->Find<CaromTable>()) {}

void CaromBallTrace::Enable(const V2VantikPlayer &player) {
    (player.CaromBall == CaromBallType::Yellow ? mYellowBall : mWhiteBall)->EnableTrailRenderer();
}

void CaromBallTrace::EnableBallTraceForCurrentPlayer() {
    Enable(*mVantikGameManager->GamePlayerManager->CurrentPlayer());
}

void CaromBallTrace::EnableBallTraceForThisPlayer() {
    Enable(*mVantikGameManager->GamePlayerManager->ThisPlayer());
}

void CaromBallTrace::DisableBallTrace() {
    mWhiteBall->DisableTrailRenderer();
    mYellowBall->DisableTrailRenderer();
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
    case CaromBallType::White: return mCaromTable->WhiteGhostBall.Get();
    case CaromBallType::Yellow: return mCaromTable->YellowGhostBall.Get();
    case CaromBallType::Red: return mCaromTable->RedGhostBall.Get();
    default: return nullptr;
    }
}

} // namespace Ordova
