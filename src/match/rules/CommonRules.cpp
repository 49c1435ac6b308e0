/*
 * Keeps what the judges of the disciplines share: who is at the table, the wording of a verdict,
 * the results of both players and the objectives a pot counts for. Tell and SetPlayerResults work
 * through two stored player pointers, so UpdateTurnData has to run again whenever the turn changes
 * hands.
 */
#include "match/rules/CommonRules.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"

namespace Ordova {
inline namespace UI {
using OrdovaNetwork::PlayerGameResultType;
using OrdovaService::ObjectiveType;

// Dereferences GamePlayerManager at once, so a judge can only be made after the match has its
// players.
CommonRules::CommonRules(JudgedMatch &match) : mMatch(match), mPlayerManager(*match.GamePlayerManager) {
    UpdateTurnData();
}

void CommonRules::UpdateTurnData() {
    mCurrentPlayer = mPlayerManager.CurrentPlayer();
    mOpponentPlayer = mPlayerManager.OpponentPlayer();
}

std::string CommonRules::Tell(Words words, bool toPlayer) const {
    return FormatText(Localization::Localize(toPlayer ? words.You : words.He),
                      toPlayer ? mCurrentPlayer->GetBallTypeSingularString(true)
                               : mPlayerManager.NameOf(*mCurrentPlayer));
}

void CommonRules::SetPlayerResults(PlayerGameResultType gameResult) {
    mCurrentPlayer->PlayerGameResult = gameResult;
    switch (gameResult) {
    case PlayerGameResultType::Win: mOpponentPlayer->PlayerGameResult = PlayerGameResultType::Lost; break;
    case PlayerGameResultType::Lost: mOpponentPlayer->PlayerGameResult = PlayerGameResultType::Win; break;
    default:
        // Any result but Win and Lost, NoResult for one, has no opposite; both players get it and
        // the log tells.
        mOpponentPlayer->PlayerGameResult = gameResult;
        Logger::LogError("Both players have the same game result!");
    }
}

void CommonRules::ReportPot(ObjectiveType ofThisGame, int potsInShot, GameType gameOfDouble) {
    switch (mMatch.TheMatchType) {
    case MatchType::Practice:
    case MatchType::Tutorial:
    case MatchType::SoloChallenge:
    case MatchType::Hotseat:
    case MatchType::Friendly: return;
    default: break;
    }
    // The foul is asked for at the moment of the pot: one that comes later in the shot doesn't
    // take back what was reported.
    if (!mPlayerManager.IsItMyTurn() || IsFaul()) return;
    mMatch.HandleObjectiveProgress(mMatch.TheGameType, ofThisGame);
    mMatch.HandleObjectiveProgress(mMatch.TheGameType, ObjectiveType::PocketBallsInOnlineGame);
    if (potsInShot >= 2)
        mMatch.HandleObjectiveProgress(gameOfDouble,
                                       ObjectiveType::PocketTwoBallsAtTheSameTimeInOneTurnInOnlineGame);
}

} // namespace UI
} // namespace Ordova
