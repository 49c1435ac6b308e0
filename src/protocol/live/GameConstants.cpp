#include "protocol/live/GameConstants.h"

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

int GetScoreLimit(Ordova::GameType type, Ordova::Bet bet) {
    return type == Ordova::GameType::ThreeCushion ? GetThreeCushionScoreLimit(bet) : GetCaromScoreLimit(bet);
}

std::span<const int> GetScoreOffers(Ordova::GameType type, Ordova::Bet bet) {
    static constexpr int CaromCasual[] = {20, 40, 60, 80, 100, 140}, CaromRanked[] = {40, 60, 80, 100},
                         CushionCasual[] = {15, 20, 25, 30, 40, 50},
                         CushionRanked[] = {20, 30, 40, 50, 60, 70, 80, 90, 100};
    const bool isRanked = bet == Ordova::Bet::Ranked;
    if (type == Ordova::GameType::Carom) return isRanked ? std::span<const int>(CaromRanked) : CaromCasual;
    if (type != Ordova::GameType::ThreeCushion) return {};
    return isRanked ? std::span<const int>(CushionRanked) : CushionCasual;
}

int GetEnergyFee(Ordova::GameType type, int from, int to) {
    return (to - from) /
           (type == Ordova::GameType::ThreeCushion ? ThreeCushionCasualScoreLimit : CaromCasualScoreLimit);
}

} // namespace OrdovaNetwork::GameConstants
