#pragma once

// The kinds of matches. The numbers stand in stored files and in what the backend sends.
namespace Ordova {
enum class GameType {
    EightBall = 0,
    Snooker = 1,
    Carom = 2,
    NineBall = 3,
    ThreeCushion = 4,
    SixRedSnooker = 5
};
enum class MatchType {
    Normal = 0,
    Tournament = 1,
    Practice = 2,
    Friendly = 3,
    Challenge = 4,
    NormalRound = 5,
    Tutorial = 6,
    SoloChallenge = 7,
    VersusAI = 8,
    Hotseat = 9
};
enum class Bet { Casual = 0, Ranked = 1 };
enum class DuelType { None = 0, Casual = 1, Ranked = 2 }; // of a match between friends

inline bool IsSnooker(GameType type) {
    return type == GameType::Snooker || type == GameType::SixRedSnooker;
}
inline bool IsPocketless(GameType type) {
    return type == GameType::Carom || type == GameType::ThreeCushion;
}
inline bool IsPool(GameType type) {
    return type == GameType::EightBall || type == GameType::NineBall;
}
} // namespace Ordova
