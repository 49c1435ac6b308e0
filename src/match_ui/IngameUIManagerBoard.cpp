/*
 * Builds the scoreboard of the discipline being played and passes the match's scores, balls and
 * carom targets on to it. An Init call for a scoreboard goes through ShowBoard, which keeps the
 * board in mScoreboard; later updates fetch it again through FindBoard and do nothing if it isn't
 * of the type they expect. So the Init call has to come before the updates. In carom the board
 * also works with CaromMatchPanel, where a higher target is offered, and an accepted offer comes
 * back here to change the number shown.
 */
#include "backend/WebApiConnection.h"
#include "engine/ui/Button.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/VantikPanel.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/CaromMatchPanel.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/NumericScoreboard.h"
#include "match_ui/PlayerDetailsPanel.h"
#include "match_ui/PoolScoreboard.h"
#include "match_ui/TurnIndicator.h"

// The board on top of the screen. The match asks for that of its discipline; there is none in practice.
namespace Ordova {
inline namespace UI {

// Makes the board under the HUD, so that a dialog covers it too, and moves both turn indicators
// onto its halves. The indicators must exist by then.
template <class Board>
Board &IngameUIManager::ShowBoard() {
    Board &board = MakePanel<Board>(mHud->Object());
    board.Init(*this);
    board.gameObject().SetActive(true);
    mScoreboard = board;
    mLeftIndicator->ShowOn(board.Left);
    mRightIndicator->ShowOn(board.Right);
    for (const BoardHalf &half : {board.Left, board.Right}) {
        // Pressing a half opens the player details, which is off when both players share one
        // screen or in offline mode. This is read once, as the board is built.
        half.Half->Interactable = !GameManager->IsHotseat && !WebApiConnection::IsOfflineModeEnabled;
        half.Half->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
            PlaySound(SoundType::ButtonClick, true);
            PlayerDetailsPanel->ShowPanel();
        });
    }
    CountPresses(board.gameObject());
    return board;
}
// Null when there is no board, as in practice, or when it belongs to another discipline, because
// the cast checks the actual type. Callers must test the result.
template <class Board>
Board *IngameUIManager::FindBoard() const {
    return dynamic_cast<Board *>(mScoreboard.Get());
}

void IngameUIManager::InitEightballScoreboard() {
    ShowBoard<EightballScoreboard>();
}
void IngameUIManager::InitEightBallBed(OrdovaNetwork::EightBallType ofThisPlayer) {
    if (auto *board = FindBoard<EightballScoreboard>()) board->InitBed(ofThisPlayer);
}

void IngameUIManager::InitNineBallScoreboard() {
    ShowBoard<NineballScoreboard>();
}
// Number 0 takes the indication away; DisableNineBallIndicator relies on that.
void IngameUIManager::EnableNineBallIndicator(int ballNumber) {
    if (auto *board = FindBoard<NineballScoreboard>()) board->SetBallIndication(ballNumber);
}

void IngameUIManager::InitSnookerScoreboard(bool leftPlayerTurn) {
    ShowBoard<SnookerScoreboard>().UpdateScore(0, 0, 0, 0, leftPlayerTurn);
}
void IngameUIManager::AddBallToSnookerScoreboard(bool thisPlayer, OrdovaNetwork::SnookerBallType ball) {
    if (auto *board = FindBoard<SnookerScoreboard>()) board->AddBallToSnookerScoreboard(thisPlayer, ball);
}
void IngameUIManager::UpdateSnookerScore(int left, int right, int leftStreak, int rightStreak,
                                         bool leftPlayerTurn) {
    if (auto *board = FindBoard<SnookerScoreboard>())
        board->UpdateScore(left, right, leftStreak, rightStreak, leftPlayerTurn);
}

// The ball type isn't used. The board must be there before ShowTarget, which looks it up and would
// otherwise return without showing the target.
void IngameUIManager::InitCaromScoreboard(OrdovaNetwork::CaromBallType, bool leftPlayerTurn) {
    auto &board = ShowBoard<CaromScoreboard>();
    board.UpdateScore(0, 0, 0, 0, leftPlayerTurn);
    CaromMatchPanel->InitCaromMatchOffers();
    ShowTarget(GameManager->GamePlayerManager->SetScore);
    board.View.Middle->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        if (GameManager->IsGameOver) return;
        PlaySound(SoundType::ButtonClick, true);
        CaromMatchPanel->ShowPanel();
    });
}
void IngameUIManager::ShowTarget(int score) {
    auto *board = FindBoard<CaromScoreboard>();
    if (!board) return;
    board->View.Target->SetText(std::to_string(score));
    // The raise sign follows the button, so it shows just while the panel still allows a raise
    // from this score.
    board->View.Middle->Interactable = CaromMatchPanel->CanRaise(score);
    board->View.Raise->Object().SetActive(board->View.Middle->Interactable);
}
void IngameUIManager::GetEnergyMatchScoreOffer(int score, int energyFee) {
    PlaySound(SoundType::IngameMatchNotif, true);
    CaromMatchPanel->ShowOpponentsOffer(score, energyFee);
}
// Returns the offered score whether or not it was accepted, so the caller must look at its own
// flag before using it as the new target. In a refusal, energyNeeded above 0 picks the text that
// names the missing amount.
int IngameUIManager::GetMatchScoreOfferResponse(bool accepted, int energyNeeded) {
    constexpr double seconds = 3;
    const int score = CaromMatchPanel->OfferedScore();
    PlaySound(SoundType::IngameMatchNotif, true);
    if (accepted)
        TellNewTarget(score);
    else
        SetInfoMessage(energyNeeded > 0
                           ? FormatText(Localization::Localize("ID_OfferLacksEnergy"), energyNeeded)
                           : Localization::Localize("ID_OpponentRejectedOffer"),
                       "", seconds);
    return score;
}
void IngameUIManager::TellNewTarget(int score) {
    constexpr double seconds = 5;
    ShowTarget(score);
    const std::string words = FormatText(Localization::Localize("ID_ScorePointsToWin"), score);
    if (!GameManager->IsBreakShot()) return SetInfoMessage(words, "", seconds);
    DropWaitingMessages(); // the break's words name the old target
    HideInfoMessage();
    SetInfoMessage(words, GameManager->IsSomebodyHereToPlay() ? GameManager->GameRules->GetTask() : "",
                   seconds);
    // The explanation of the shot may have gone with the dropped words, so it counts as not given
    // and is asked for again if this player has the controls.
    mExplained = false;
    if (mHasInteraction) ExplainFirstShot();
}
void IngameUIManager::UpdateCaromScore(int left, int right, int leftStreak, int rightStreak,
                                       bool leftPlayerTurn, int leftTurnCount, int rightTurnCount) {
    auto *board = FindBoard<CaromScoreboard>();
    if (!board) return;
    // 15 points in 6 turns give 2.5; without the cast, integer division would give 2. Before the
    // first turn the average is 0 instead of a division by zero.
    const auto average = [](int points, int turns) { return turns ? double(points) / turns : 0; };
    board->UpdateScore(left, right, leftStreak, rightStreak, leftPlayerTurn);
    board->UpdateAverageScore(average(left, leftTurnCount), average(right, rightTurnCount));
    CaromMatchPanel->TurnPassed();
}

} // namespace UI
} // namespace Ordova
