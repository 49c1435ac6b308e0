#pragma once
#include "foundation/BackendTypes.h"
#include "foundation/MatchKinds.h"
#include "realtime/wire/WireTypes.h"
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

// How a match's session begins and ends.
namespace OrdovaNetwork {

// Starts a match. The game server sends one; a match without a server makes its own (see LocalSession).
struct StartSettingsData {
    ClientType PlayerClientType = ClientType::Player1; // this device's seat
    Ordova::GameType TheGameType = Ordova::GameType::EightBall;
    Ordova::MatchType TheMatchType = Ordova::MatchType::Normal;
    uint8_t TurnIndex = 0; // who plays first: 0 is Player1, 1 is Player2
    std::string ServerInfo = "Not connected";
    int SessionId = -1; // -1: no server
};

struct GameResultData { // what a client claims
    Ordova::GameResultType Result = Ordova::GameResultType::Undefined;
    bool IsQuit = false; // these two never reach the game server
    bool IsConceded = false;
};

// The result of a match with what both players gained, seat by seat.
struct V2GameOverData {
    bool Win = false; // of the player who receives it
    double P1Elo = 0, P2Elo = 0;
    int64_t P1Chips = 0, P2Chips = 0;
    int P1XP = 0, P2XP = 0;
    double P1EloDif = 0, P2EloDif = 0; // changes by this match
    int P1ChipDif = 0, P2ChipDif = 0;
    int P1XpDif = 0, P2XpDif = 0;
    double P1EloBoost = 0, P2EloBoost = 0;
    double P1EloProtect = 0, P2EloProtect = 0;
    int P1XPBoost = 0, P2XPBoost = 0;
    bool Conceded = false;
    Ordova::GameResultType Result = Ordova::GameResultType::Undefined;
    bool NormalFinished = false;
    std::vector<std::pair<std::string, int>> P1MatchRewards, P2MatchRewards; // reward key and amount
    std::vector<float> P1WinProgress, P2WinProgress;
    std::string P1DivisionEnteredName, P2DivisionEnteredName; // empty: none entered
};

} // namespace OrdovaNetwork
