#include "realtime/wire/GameConstants.h"

namespace OrdovaNetwork::GameConstants {

int GetGameTime(Ordova::GameType type) {
    using Ordova::GameType;
    switch (type) {
    case GameType::EightBall: return EightBallTime;
    case GameType::Snooker: return SnookerTime;
    case GameType::Carom: return CaromTime;
    case GameType::NineBall: return NineBallTime;
    case GameType::ThreeCushion: return ThreeCushionTime;
    case GameType::SixRedSnooker: return SixRedSnookerTime;
    }
    return 0;
}

int GetCaromScoreLimit(Ordova::Bet bet) {
    return bet == Ordova::Bet::Ranked ? CaromRankedScoreLimit : CaromCasualScoreLimit;
}

int GetThreeCushionScoreLimit(Ordova::Bet bet) {
    return bet == Ordova::Bet::Ranked ? ThreeCushionRankedScoreLimit : ThreeCushionCasualScoreLimit;
}

} // namespace OrdovaNetwork::GameConstants
