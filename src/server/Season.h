#pragma once
#include "protocol/SeasonData.h"
#include "server/Visit.h"

// Ten stars make a rank of the season, and each rank brings its rewards at once.
namespace OrdovaServer {

// That his record belongs to: a player's season changes when he logs in.
OrdovaService::SeasonData SeasonOf(Visit &visit, const std::string &userId);
// What its ranks bring him: chips in place of what he had already when it began.
OrdovaService::SeasonRewards SeasonRewardsOf(Visit &visit, const std::string &userId);
// The next one begins with his next login.
bool IsSeasonOver(Visit &visit, const Account &account, DateTime when);
// Tells the player's games of new ranks. Stars that are earned after his season's end wait for the next one.
// earned: when, if not now.
void GainStars(Visit &visit, Account &account, int stars, std::optional<DateTime> earned = {});
// He bought them: his game shows what they brought by itself. Refuses more than can be counted.
void AddBoughtRanks(Visit &visit, Account &account, int ranks);
void OpenPass(Visit &visit, Account &account); // with its rewards of all ranks reached
// Free ranks for the next season, which are won like a thing. False: the item is something else.
bool KeepForNextSeason(Visit &visit, Account &account, const OrdovaService::ItemData &item);

} // namespace OrdovaServer
