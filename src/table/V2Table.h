#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "foundation/MatchKinds.h"
#include <vector>

namespace Ordova {

// Ties a table's balls and components to the match's game manager as soon as the table is made. One class a
// family; V2Instantiator makes them.
class V2Table : public VantikBehaviour {
public:
    GameType Discipline = GameType::EightBall;
    std::vector<Engine::Ref<Engine::SceneObject>> Balls;        // the cue ball first
    Engine::Ref<Engine::SceneObject> InActiveBallBed;           // where balls wait that are out of play
    Engine::Ref<Engine::SceneObject> ScaledComponentsContainer; // its x scale is metres a unit
    Engine::Ref<Engine::SceneObject> RenderedBase; // the drawn bed; its BoxCollider gives its size

    void OnCreate() override { InitializeTable(); }
    void InitializeTable();

protected:
    virtual void InitializeGameComponents(V2VantikGameManager &gameManager);

private:
    void InitializeCameraController(V2VantikGameManager &gameManager);
    void InitializeBalls(V2VantikGameManager &gameManager);
};

class EightBallPoolTable : public V2Table {
protected:
    void InitializeGameComponents(V2VantikGameManager &gameManager) override;
};
class SnookerTable : public V2Table {
protected:
    void InitializeGameComponents(V2VantikGameManager &gameManager) override;
};
class CaromTable : public V2Table {
public:
    Engine::Ref<Engine::SceneObject> WhiteGhostBall, RedGhostBall, YellowGhostBall; // of the ball trace
};

} // namespace Ordova
