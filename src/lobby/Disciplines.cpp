#include "lobby/Disciplines.h"
#include "backend/WebApiConnection.h"
#include "backend/WebConfig.h"
#include "engine/core/World.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/PlayerPrefConstants.h"
#include "protocol/MatchData.h"
#include <algorithm>

namespace Ordova {

const std::vector<Discipline> &AllDisciplines() {
    using enum GameType;
    using Product = VantikApplication;
    static const std::vector<Discipline> all = {
        {EightBall, Product::Ordova, "ID_8Ball", "games/eight-ball.jpg"},
        {NineBall, Product::Ordova, "ID_9Ball", "games/nine-ball.jpg"},
        {Snooker, Product::SnookerVantik, "ID_Snooker", "games/snooker.jpg"},
        {SixRedSnooker, Product::SnookerVantik, "ID_SixRedSnooker", "games/six-red.jpg"},
        {Carom, Product::CaromVantik, "ID_Carom", "games/carom.jpg"},
        {ThreeCushion, Product::CaromVantik, "ID_3cushion", "games/three-cushion.jpg"},
    };
    return all;
}

const Discipline &DisciplineOf(GameType type) {
    return *std::ranges::find(AllDisciplines(), type, &Discipline::Type);
}

std::vector<GameType> OfferedDisciplines(const Engine::World &world) {
    const int products = world.Get<WebConfig>().Products;
    std::vector<GameType> offered;
    for (const Discipline &one : AllDisciplines())
        if (products & int(one.Product)) offered.push_back(one.Type);
    return offered;
}

GameType TableAtHome(const Engine::World &world) {
    if (const auto &last = world.FindComponent<WebApiConnection>()->PlayerData->MatchData)
        return last->GameType;
    const std::vector<GameType> offered = OfferedDisciplines(world);
    const auto known =
        GameType(world.Get<Engine::PreferenceStore>().Int(PlayerPrefConstants::PREFS_KEY_LAST_GAME, -1));
    return std::ranges::find(offered, known) == offered.end() ? offered.front() : known;
}
void RememberTable(const Engine::World &world, GameType type) {
    world.Get<Engine::PreferenceStore>().SetInt(PlayerPrefConstants::PREFS_KEY_LAST_GAME, int(type));
}

} // namespace Ordova
