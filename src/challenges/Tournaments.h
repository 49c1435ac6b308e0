#pragma once
#include "protocol/TournamentData.h"
#include <string>

namespace OrdovaService {
struct LoginData;
struct UserData;
} // namespace OrdovaService

// The rules of the ranked road: arenas, which the backend calls tiers, and their rounds.
namespace Ordova::Tournaments {

using Tier = OrdovaService::TournamentTierData;
using Round = OrdovaService::TournamentRoundData;
using Progress = OrdovaService::UserTournamentProgressData;

std::vector<Tier> ArenasOf(const OrdovaService::LoginData &login, GameType gameType); // in their order
const Tier *TierOf(const OrdovaService::LoginData &login, int tierIndex);             // nullptr: none
std::vector<Round> RoundsOf(const Tier &tier);                                        // in their order

bool IsUnlocked(const Tier &tier, const Progress *progress, int level);
int EntryFee(const Tier &tier);
int Prize(const Tier &tier); // of all its rounds
int64_t Balance(const OrdovaService::UserData &user, PriceType currency);

enum class StepState { CurrentStep = 0, NextStep = 1, CompletedStep = 2, LockedStep = 3 };
StepState StateOf(int round, std::optional<int> currentRound);
bool IsSkipped(int round, const Progress &progress); // completed, but not won

std::string NameOf(const Tier &tier);    // "Harbour"
std::string ArenaName(const Tier &tier); // "Harbour Arena"
std::string PictureOf(const Tier &tier); // in content/pictures

} // namespace Ordova::Tournaments
