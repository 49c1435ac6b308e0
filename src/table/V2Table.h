#pragma once
#include "foundation/VantikBehaviour.h"
#include "table/TableState.h"

namespace Ordova {
class TableMatch;

// Ties a table's balls and components to the match as soon as the table is made. V2Instantiator makes it.
class V2Table : public VantikBehaviour {
public:
    GameType Discipline = GameType::EightBall;
    std::vector<TableState::Ball> Balls;                        // the cue ball first
    Engine::Ref<Engine::SceneObject> InActiveBallBed;           // where balls wait that are out of play
    Engine::Ref<Engine::SceneObject> DrawnTable;                // holds all that is seen, in metres
    Engine::Ref<Engine::SceneObject> ScaledComponentsContainer; // its x scale is metres a unit
    Engine::Ref<Engine::SceneObject> RenderedBase; // the drawn bed; its BoxCollider gives its size

    void OnCreate() override { InitializeTable(); }
    void InitializeTable();

private:
    void InitializeCameraController(TableMatch &match);
    void InitializeBalls(TableMatch &match);
};

} // namespace Ordova
