#pragma once

namespace Ordova {
inline namespace UI {

// The sounds of the interface, in the lobby and in a match.
enum class SoundType {
    Info = 0,
    ButtonClick = 1,
    Duel = 2,
    MenuClick = 3,
    LuckySpinSpinning = 4,
    LuckySpinStop = 5,
    GetReady = 6,
    Friend = 7,
    IngameMatchNotif = 8,
    IngameOtherNotif = 9,
    Disconnect = 10,
    TurnPass = 11,
    LevelUp = 12,
    Trophy = 13,
    Win = 14,
    Lose = 15,
    ChallengeWelcome = 16,
    ChallengeStepSuccess = 17,
    YouAreBreaking = 18,
    WhatAShot = 19,
    YouWonMatch = 20,
    YouWonChampionship = 21,
    MouseOver = 22
};

} // namespace UI
} // namespace Ordova
