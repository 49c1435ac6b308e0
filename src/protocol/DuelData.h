#pragma once
#include "foundation/MatchKinds.h"
#include "protocol/Basics.h"
#include <optional>

// Matches between friends. An accepted one is answered, and pushed to the challenger, as a MatchResponse.
namespace OrdovaService {

struct DuelRequestToUser {
    std::string OpponentId;
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    int MainVersion = 0, SubVersion = 0; // of the protocol
    Ordova::DuelType Type = Ordova::DuelType::Casual;

    static void List(Engine::RecordFields &fields);
};
struct DuelResponse {
    std::string DuelId;

    static void List(Engine::RecordFields &fields);
};

struct DuelRequestFromUser { // pushed
    std::string FromUserId, FromUserName;
    Ordova::GameType GameType = Ordova::GameType::EightBall;
    std::string DuelId;
    std::optional<double> Elo;

    static void List(Engine::RecordFields &fields);
};
struct DuelResponseRequest {
    std::string DuelId;
    bool Accepted = false;
    int MainVersion = 0, SubVersion = 0;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
