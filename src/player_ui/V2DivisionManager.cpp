#include "player_ui/V2DivisionManager.h"
#include "engine/core/World.h"
#include "engine/math/Math.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/Extensions.h"
#include "foundation/Localization.h"
#include <algorithm>

namespace Ordova::V2DivisionManager {
using OrdovaService::DivisionData;

// The badges, in the order of the leagues' ids. Each is also the part of the names by which a league is
// known.
static constexpr const char *Badges[] = {"rookie",  "bronze", "silver", "gold",  "emerald",
                                         "diamond", "vantik", "master", "legend"};

const DivisionData *GetDivisionDataFromElo(const Divisions &divisions, double elo) {
    const auto covers = [elo](const DivisionData &one) { return one.MinElo <= elo && elo < one.MaxElo; };
    const auto found = std::ranges::find_if(divisions, covers);
    return found == divisions.end() ? nullptr : &*found;
}

const DivisionData *GetNearestDivision(const Divisions &divisions, double elo) {
    const auto distance = [elo](const DivisionData &one) {
        return std::max({one.MinElo - elo, elo - one.MaxElo, 0.});
    };
    if (const DivisionData *covering = GetDivisionDataFromElo(divisions, elo)) return covering;
    const auto nearest = std::ranges::min_element(divisions, {}, distance);
    return nearest == divisions.end() ? nullptr : &*nearest;
}

const DivisionData *GetDivision(const Divisions &divisions, int divisionId) {
    const auto found = std::ranges::find(divisions, divisionId, &DivisionData::DivisionId);
    return found == divisions.end() ? nullptr : &*found;
}

double GetProgress(const Divisions &divisions, const DivisionData &division, double elo) {
    const bool isHighest = !GetDivision(divisions, division.DivisionId + 1);
    return isHighest ? 1 : Engine::InverseLerp(division.MinElo, division.MaxElo, elo);
}

std::string NameOf(const DivisionData &division) {
    const std::string key = "ID_" + division.DivisionName, name = Say(key);
    return name == key ? division.DivisionName : name;
}

Engine::PicturePtr GetDivisionSprite(Engine::World &world, int divisionId) {
    if (divisionId < 1 || divisionId > int(std::size(Badges))) return nullptr;
    return world.Get<Engine::LayoutLibrary>().Pictures.Read("leagues/" + std::string(Badges[divisionId - 1]) +
                                                            ".png");
}
Engine::PicturePtr GetDivisionSprite(Engine::World &world, const std::string &divisionName) {
    const std::string name = OtherExtensions::ToLower(divisionName);
    const auto isIn = [&name](const char *part) { return name.find(part) != name.npos; };
    const auto found = std::ranges::find_if(Badges, isIn);
    return GetDivisionSprite(world, found == std::end(Badges) ? 1 : int(found - Badges) + 1);
}

} // namespace Ordova::V2DivisionManager
