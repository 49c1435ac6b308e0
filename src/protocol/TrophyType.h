#pragma once

namespace OrdovaService {

// The profile shows a player's trophies by these numbers, highest first.
enum class TrophyType {
    OneHundredMatchMedal = 0,
    Level10Medal = 1,
    Level20Medal = 2,
    Level50Medal = 3,
    RookieDivision = 5,
    BronzeDivision = 6,
    SilverDivision = 7,
    GoldDivision = 8,
    EmeraldDivision = 9,
    DiamondDivision = 10,
    VantikDivision = 11,
    MasterDivision = 12,
    LegendDivision = 13,
    KesmorComplete = 17,
    TundrelComplete = 21,
    RankedChampion = 22,
    VantikComplete = 26,
    Season1VantikPassTrophy = 27,
    Season1Rank5Trophy = 28,
    Season1Rank25Trophy = 29,
    Season1Rank50Trophy = 30,
    Season1Rank75Trophy = 31,
    Season1Rank100Trophy = 32,
    Season1Rank100PlusTrophy = 33
};

} // namespace OrdovaService
