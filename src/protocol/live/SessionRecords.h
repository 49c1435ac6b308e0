#pragma once
#include "foundation/BackendTypes.h"
#include "foundation/MatchKinds.h"
#include "protocol/live/RechargedItemInformation.h"
#include "protocol/live/ShotRecords.h"
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

// How a match's session begins and ends, and what the players own in it. Ids of items and matches are texts
// of 36 characters, lower case.
namespace OrdovaNetwork {
inline const std::string NoId = "00000000-0000-0000-0000-000000000000";

struct CueData { // the equipped one
    std::string ItemId = NoId;
};

struct ClientData { // who joins a session
    std::string PlayerId, OpponentId;
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    Ordova::MatchType MatchType = Ordova::MatchType::Normal;
    Ordova::Bet Bet = Ordova::Bet::Casual;
    int RoomId = 0;
    OrdovaNetwork::ClientType ClientType = OrdovaNetwork::ClientType::Undefined; // the server gives the seats
    CueData ClientCueData;
    int Level = 0;
    double Elo = 0;
    std::string MatchId = NoId;
    bool IsRematch = false;
    bool LastGameBreak = false; // the player broke in the game before
    bool IsChallenger = false;  // in a match between friends
    Ordova::DuelType DuelType = Ordova::DuelType::None;
};

struct ReconnectToSessionData { // who comes back, and what the server may have missed of him
    HitBallInfoData LastHit;
    bool RepositionExists = false; // he had placed the cue ball
    Engine::Vector3 RepositionPosition{0};
    std::string PlayerId;
};

// Starts a match. The game server sends one; a match without a server makes its own (see LocalLine).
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

    static void List(Engine::RecordFields &fields); // as JSON
};

struct SessionUserItemData { // one that a player owns
    std::string ItemId = NoId;
    OrdovaService::ItemClassType ItemClass = OrdovaService::ItemClassType::CueStick;
    std::string Name, Description;
    int Power = 0, Spin = 0, Helper = 0, Time = 0, XPBoost = 0;
    OrdovaService::ShopItemType ShopItemType = OrdovaService::ShopItemType::Numerable;
    int Amount = 0; // pieces or charges left
    bool Equipped = false;
    int MaxAmount = -1; // pieces or charges of a new one
    std::string ImageName;
};

struct SessionItemData {
    std::vector<SessionUserItemData> PlayerItems;
    int64_t Chips = 0, Gold = 0;
};

struct ItemIdData {
    std::vector<std::string> ItemIds;
};

} // namespace OrdovaNetwork
