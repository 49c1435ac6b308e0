#pragma once
#include "engine/core/Event.h"
#include "foundation/MatchKinds.h"
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"

namespace Ordova {

// Builds the table of a discipline, with its balls racked, from the numbers in content/tables: what simulates
// and what is drawn, side by side. Its object must stand at the world's origin.
class V2Instantiator : public VantikBehaviour {
public:
    Engine::Event<GameType> OnInitialized;                // the table stands and is tied to the match
    Engine::Ref<Engine::SceneObject> SelectedTable;       // carries the V2Table and its components
    Engine::Ref<Engine::SceneObject> CurrentRenderedBase; // its V2Table::RenderedBase

    void InstantiateTable(GameType gameType, uint64_t rackSeed); // the same seed racks alike on every device
    void DestroyCurrentTable();
};

} // namespace Ordova
