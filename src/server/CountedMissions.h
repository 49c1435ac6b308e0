#pragma once
#include "protocol/ObjectiveType.h"
#include <algorithm>

// The kinds of missions that something counts. No other can be offered: nobody could complete it.
namespace OrdovaServer {
namespace Detail {
using enum OrdovaService::ObjectiveType;

// Only a device sees these, and its game reports them.
inline constexpr OrdovaService::ObjectiveType ByGames[] = {
    PracticeEightBallGame,
    PracticeNineBallGame,
    PracticeSnookerGame,
    UseQuickChatInMatch,
    VisitLeaderboards,
    VisitMailbox,
    VisitNews,
    VisitSettings,
    VisitProfile,
    VisitGoldPurchasePage,
    VisitChipsPurchasePage,
    PocketBallsInOnlineGame,
    PocketBallsInEightBallOnlineGame,
    PocketBallsInSnookerOnlineGame,
    PocketBallsInNineBallOnlineGame,
    PocketTwoBallsAtTheSameTimeInOneTurnInOnlineGame,
};

// The server counts these itself, with CountForMissions.
inline constexpr OrdovaService::ObjectiveType ByServer[] = {
    PlayEightBallTournament,
    PlayNineBallTournament,
    PlaySnookerTournament,
    PlayCaromTournament,
    PlayThreeCushionTournament,
    WinEightBallTournament,
    WinNineBallTournament,
    WinSnookerTournament,
    WinCaromTournament,
    WinThreeCushionTournament,
    BecomeEightBallChampion,
    BecomeNineBallChampion,
    BecomeSnookerChampion,
    BecomeCaromChampion,
    BecomeThreeCushionChampion,
    BecomeChampionInAnyArena,
    PlayOnlineMatches,
    WinOnlineMatches,
    WinTwoOnlineGamesInARow,
    WinThreeOnlineGamesInARow,
    WinFiveOnlineGamesInARow,
    EarnChipsByPlayingOnlineGames,
    PlayAgainstBot,
    CollectStarsInChallengeGames,
    PlayLuckySpinMiniGame,
    PlayHighLowMiniGame,
    CashoutHighLowMiniGame,
    ReachFirstMilestoneInHILOMiniGame,
    ReachSecondMilestoneInHILOMiniGame,
    ReachThirdMilestoneInHILOMiniGame,
    GetJackpotInHILOMiniGame,
};
} // namespace Detail

constexpr bool IsReportedByGames(OrdovaService::ObjectiveType type) {
    return std::ranges::count(Detail::ByGames, type) > 0;
}
constexpr bool IsCounted(OrdovaService::ObjectiveType type) {
    return IsReportedByGames(type) || std::ranges::count(Detail::ByServer, type) > 0;
}

// What is counted, written as an ObjectiveType. One that is missing above doesn't compile.
struct CountedMission {
    OrdovaService::ObjectiveType Type;
    consteval CountedMission(OrdovaService::ObjectiveType type) : Type(type) {
        if (!IsCounted(type)) throw "CountedMissions.h lacks it, so that no such mission could be offered";
    }
};

} // namespace OrdovaServer
