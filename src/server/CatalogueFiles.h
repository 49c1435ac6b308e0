#pragma once
#include "server/Catalogue.h"
#include "server/DataFile.h"

// The files of the catalogue, each read by a function that throws what is wrong with a row. Items come first,
// because the others give them away.
namespace OrdovaServer {

void ReadItems(DataFile &file, Catalogue &catalogue);
void ReadChests(DataFile &file, Catalogue &catalogue);
void ReadShop(DataFile &file, Catalogue &catalogue);
void ReadVideos(DataFile &file, Catalogue &catalogue);
void ReadMatches(DataFile &file, Catalogue &catalogue);
void ReadLeagues(DataFile &file, Catalogue &catalogue);
void ReadArenas(DataFile &file, Catalogue &catalogue);
void ReadSeason(DataFile &file, Catalogue &catalogue);
void ReadChallenges(DataFile &file, Catalogue &catalogue);
void ReadMissions(DataFile &file, Catalogue &catalogue);
void ReadMinigames(DataFile &file, Catalogue &catalogue);
void ReadAccounts(DataFile &file, Catalogue &catalogue);
void ReadTrophies(DataFile &file, Catalogue &catalogue);
void ReadMail(DataFile &file, Catalogue &catalogue);
void ReadNews(DataFile &file, Catalogue &catalogue);
void ReadCountries(DataFile &file, Catalogue &catalogue);
std::vector<MadeUpPlayer> ReadMadeUpPlayers(const std::filesystem::path &file); // which the game fetches, too

using Wrong = std::runtime_error;

OrdovaService::Guid GuidOf(const std::string &name); // always the same one
std::string TextKey(const std::string &name);        // "ID_<name>"; wrong when there is no such text
void ExpectPicture(const std::string &path);         // below content/server/images/

// What a file gives away: "Chips:500", "Gold:20", "Stars:3", "XP:100", or an item: "SilverChest", "Ticket:3"
// for three, "GloveRoyal:7d" for a week.
OrdovaService::ItemDetailData RewardOf(const Catalogue &catalogue, const std::string &text);
OrdovaService::ItemData ItemOf(const Catalogue &catalogue, const std::string &text);
// What comes again and again, or is sold to everybody: nothing that is owned once.
OrdovaService::ItemDetailData RewardForAnybody(const Catalogue &catalogue, const std::string &text);

} // namespace OrdovaServer
