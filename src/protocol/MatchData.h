#pragma once
#include "foundation/MatchKinds.h"
#include "protocol/Basics.h"
#include <memory>
#include <optional>

namespace OrdovaService {
struct UserData;

// What a match starts from. The lobby makes one and leaves it in PlayerData::MatchData. Without a game server
// the address stays empty.
struct MatchData {
    std::shared_ptr<UserData> User;     // the player on this device
    std::shared_ptr<UserData> Opponent; // none in practice, challenges and the tutorial
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    Ordova::MatchType MatchType = Ordova::MatchType::Normal;
    Ordova::Bet Bet = Ordova::Bet::Casual;
    std::string ServerAddress;
    int TcpPort = 0;
    std::string ServerIdentifier;
    std::string Password;
    Guid MatchId = NoGuid;
    int WebSocketPort = 0;
    bool PlayingWithFriend = false;
    bool IsAIOpponentFromDatabase = false; // the computer's player poses as a person, with a made-up profile
    bool IsTrial = false;                  // nothing that happens in it counts, nor costs anything
    bool IsFirstMatch = false; // after the first lesson, rematches too: short, and the computer begins
    std::optional<double> ComputerElo; // it plays as if the player had this one; none: his own
};

} // namespace OrdovaService
