#pragma once
#include "foundation/BackendTypes.h"
#include "foundation/MatchKinds.h"
#include <string>
#include <vector>

namespace Engine {
class World;
}
namespace Ordova {

// What can be played, in the order in which it is offered.
struct Discipline {
    GameType Type;
    VantikApplication Product; // that it belongs to
    const char *Name;          // key of its text
    const char *Picture;       // of its card, in content/pictures
};

const std::vector<Discipline> &AllDisciplines();
const Discipline &DisciplineOf(GameType type);
// Those of the products that this game is: see `Products` in the configuration.
std::vector<GameType> OfferedDisciplines(const Engine::World &world);

// Whose table stands behind the screens: that of the last match, also after a restart; at first that of the
// first game offered.
GameType TableAtHome(const Engine::World &world);
void RememberTable(const Engine::World &world, GameType type);

} // namespace Ordova
