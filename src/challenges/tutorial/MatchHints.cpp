/*
 * Lays a hint view over a match and drives it from the match's events. Changes of turn lead to a
 * text about the goal on the player's first turn and to at most one more later, a played shot
 * hides the text, and the end of the match, which OnFrame polls for, brings the last one. Say puts
 * up a text and reports a player state along with it. The texts during play belong to the first
 * match; the one about the result comes in other matches too.
 */
#include "challenges/tutorial/MatchHints.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/MatchData.h"
#include "challenges/tutorial/TutorialManager.h"
#include "engine/core/World.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "table/V2Ball.h"
#include <algorithm>
#include <utility>

namespace Ordova {

void MatchHints::Make(V2VantikGameManager &match) {
    const Views::MatchHint view(match.IngameUIManager->gameObject()); // also over the result
    view.Information->BlocksTouches = false;
    match.IngameUIManager->CountPresses(view.Root->Object());
    view.Information->Object().SetActive(false);
    // OnCreate already reads View and mMatch, so they are set in the callback given to Add and not
    // after it returns.
    view.Root->Object().Add<MatchHints>([&](MatchHints &hints) {
        hints.View = view;
        hints.mMatch = match;
    });
}

void MatchHints::OnCreate() {
    const PlayerData &player = *mMatch->WebConnection->PlayerData;
    mIsFirst = player.MatchData->IsFirstMatch;
    // Kept for the end: with 1 win noted here, a count of 2 when the game is over means that this
    // match was won.
    mWonBefore = player.SessionMatchWonCount;
    const bool isFree =
        World().Get<TutorialManager>().IsTutorialActive(1); // else leaving means losing a round
    View.SkipBar->Object().SetActive(isFree);
    const Engine::Ref<Engine::Component> self = this;
    mMatch->OnCueTurnChanged.Add(self, [this](int) { OnPlayerHasTurn(); });
    View.Skip->Clicked.Add(self, [this] { Leave(false); });
    View.SkipAll->Clicked.Add(self, [this] { Leave(true); });
    mMatch->ShotPlayed.Add(self, [this] { View.Information->Object().SetActive(false); });
}

// The lobby finds out what he left out.
void MatchHints::Leave(bool skipsAll) {
    mMatch->IngameUIManager->PlaySound(SoundType::ButtonClick, true);
    if (skipsAll) World().Get<TutorialManager>().SkipAllTutorials();
    mMatch->IngameUIManager->DirectReturnToLobby();
}

void MatchHints::Say(const char *key, PlayerState state) {
    View.InformationText->SetKey(key);
    View.Information->Object().SetActive(true);
    mMatch->SendPlayerState(state);
}

void MatchHints::OnPlayerHasTurn() {
    if (!mIsFirst || !mMatch->IsItMyTurn()) return;
    const GameType game = mMatch->TheGameType;
    // Counts only his own turns in a first match, as the line above has left in all other cases.
    if (++mTurnCount == 1) {
        const char *goal = game == GameType::EightBall  ? "ID_TutorialModule1EightBall1"
                           : game == GameType::NineBall ? "ID_TutorialModule1NineBall1"
                           : game == GameType::Carom    ? "ID_TutorialModule1Carom1"
                           : IsSnooker(game)            ? "ID_TutorialModule1Snooker1"
                                                        : "ID_TutorialModule1ThreeCushion1";
        return Say(goal, PlayerState::TutorialStartMatchWithAI);
    }
    const auto &balls = mMatch->Balls;
    const auto lies = [](const auto &ball) {
        return ball->template Find<V2Ball>()->State() == BallState::OnTable;
    };
    const long left = std::ranges::count_if(balls, lies);
    const bool hasGroup =
        mMatch->GamePlayerManager->ThisPlayer()->PocketedBallType != OrdovaNetwork::EightBallType::None;
    // Eight-ball waits until he has a group, nine-ball until just two balls lie on the table, and
    // snooker until at least one ball is off it. Carom and three cushion get false, so they have
    // no second text.
    const bool isTime = game == GameType::EightBall  ? hasGroup
                        : game == GameType::NineBall ? left == 2
                                                     : IsSnooker(game) && left < long(balls.size());
    // The flag is only set once isTime holds, because || stops before the exchange otherwise. A
    // turn that comes too early doesn't use up the explanation.
    if (!isTime || std::exchange(mHasExplained, true)) return;
    if (game == GameType::EightBall)
        return Say("ID_TutorialModule1EightBall2", PlayerState::TutorialPocketThoseBalls);
    if (game == GameType::NineBall)
        return Say("ID_TutorialModule1NineBall3", PlayerState::TutorialNineBallLeft);
    Say("ID_TutorialModule1Snooker2", PlayerState::TutorialPocketColoredBall);
}

void MatchHints::OnFrame() {
    constexpr double later = 3; // seconds: the result is seen first
    // The same order matters here: mIsOver is set in the first frame that sees the game over, and
    // the rest runs just that once.
    if (!mMatch->IsGameOver || std::exchange(mIsOver, true)) return;
    View.Information->Object().SetActive(false);
    View.SkipBar->Object().SetActive(false);
    const bool isWon = mMatch->WebConnection->PlayerData->SessionMatchWonCount > mWonBefore;
    World().Get<TutorialManager>().IsWonLastMatch = isWon;
    After(later, [this, isWon] {
        View.Information->Place.Down = Engine::Align::Start;
        Say(mIsFirst ? "ID_TutorialModule1MatchResultInfo"
            : isWon  ? "ID_TutorialModule2MatchWin"
                     : "ID_TutorialModule2MatchLose",
            mIsFirst ? PlayerState::TutorialMatchResult : PlayerState::MatchResult);
    });
}

} // namespace Ordova
