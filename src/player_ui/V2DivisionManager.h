#pragma once
#include "engine/ui/Picture.h"
#include "protocol/LeagueData.h"
#include <vector>

namespace Engine {
class World;
}
namespace Ordova {

// The leagues that players are sorted into by their Elo, and their badges.
namespace V2DivisionManager {

using Divisions = std::vector<OrdovaService::DivisionData>;

// nullptr: no league covers it.
const OrdovaService::DivisionData *GetDivisionDataFromElo(const Divisions &divisions, double elo);
// For a badge: the nearest league, when none covers it. nullptr: there are none at all.
const OrdovaService::DivisionData *GetNearestDivision(const Divisions &divisions, double elo);
const OrdovaService::DivisionData *GetDivision(const Divisions &divisions, int divisionId);
// How much of its way to the next league lies behind him, 0 to 1. None comes after the highest: 1.
double GetProgress(const Divisions &divisions, const OrdovaService::DivisionData &division, double elo);

std::string NameOf(const OrdovaService::DivisionData &division); // in the player's language

// Badges are pictures of the game, so that the first time they are waited for. Without a league: nullptr.
Engine::PicturePtr GetDivisionSprite(Engine::World &world, int divisionId);                  // from 1
Engine::PicturePtr GetDivisionSprite(Engine::World &world, const std::string &divisionName); // else the first

} // namespace V2DivisionManager
} // namespace Ordova
