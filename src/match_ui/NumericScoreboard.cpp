#include "match_ui/NumericScoreboard.h"
#include "foundation/FormatText.h"
#include "foundation/ui/BallImage.h"
#include "match/V2VantikGameManager.h"
#include "match/rules/SnookerRules.h"
#include "views/Looks.h"

namespace Ordova {
inline namespace UI {

static Engine::Text &AddText(Engine::Widget &row) {
    auto &text = row.Object().Child("Text").Add<Engine::Text>();
    text.SetLook(Looks::Tally);
    return text;
}
// What stands together below a name, in this order also where the row begins at the right.
static Engine::Widget &AddEntry(Engine::Widget &line) {
    auto &entry = line.Object().Child("Entry").Add<Engine::Widget>();
    entry.Place.Flow = Engine::Flow::Row;
    entry.Place.Gap = 4;
    return entry;
}

void NumericScoreboard::UpdateScore(int left, int right, int leftStreak, int rightStreak,
                                    bool leftPlayerTurn) {
    const int points[] = {left, right}, streaks[] = {leftStreak, rightStreak};
    for (int side : {0, 1}) {
        const std::string text = std::to_string(points[side]);
        if (text != mPoints[side]->Shown()) Point(*mPoints[side]);
        mPoints[side]->SetText(text);
        mRuns[side]->SetText("(" + std::to_string(streaks[side]) + ")");
        mRuns[side]->Object().SetActive(leftPlayerTurn == (side == 0));
    }
}

// ---- Snooker ----

static constexpr Engine::LookName BallLooks[] = {Looks::Red,  Looks::Yellow, Looks::Green, Looks::Brown,
                                                 Looks::Blue, Looks::Pink,   Looks::Black};
static Engine::LookName LookOf(SnookerScoreboard::BallType type) {
    return BallLooks[int(type) - 1];
}

void SnookerScoreboard::Init(IngameUIManager &interface) {
    TakeHalves(View);
    NumericScoreboard::Init(interface);
    for (int side : {0, 1}) {
        Engine::Widget &row = side ? *Right.Line : *Left.Line;
        row.Place.Gap = 6;
        row.Place.FitsTogether = true; // there may be all seven
        for (size_t i = 0; i < std::size(BallLooks); ++i) {
            Tally &tally = mTallies[side][i];
            tally.Entry = AddEntry(row);
            AddBall(*tally.Entry, 0, BallLooks[i], 20);
            tally.Label = AddText(*tally.Entry);
            tally.Entry->Object().SetActive(false);
        }
    }
}

void SnookerScoreboard::AddBallToSnookerScoreboard(bool thisPlayer, BallType ball) {
    Tally &tally = mTallies[thisPlayer ? 0 : 1][size_t(ball) - 1];
    tally.Label->SetText(std::to_string(++tally.Count));
    tally.Entry->Object().SetActive(true);
    (thisPlayer ? Left : Right).Line->Object().SetActive(true);
}

void SnookerScoreboard::OnFrame() {
    const auto &judge = *mGameManager->SnookerJudge;
    auto ballsOn = judge.BallOnTypes;
    if (judge.SelectedTarget) ballsOn = {judge.SelectedTarget->BallType}; // the free ball
    if (ballsOn != mBallsOn) ShowBallsOn(ballsOn);
    View.Left->SetText(std::to_string(PointsLeft(judge)));
}

void SnookerScoreboard::ShowBallsOn(const std::vector<BallType> &ballsOn) {
    const bool any = ballsOn.size() > 1;
    if (!mBallsOn.empty()) View.BallOn->SetLook(LookOf(mBallsOn.front()), false);
    if (!ballsOn.empty()) View.BallOn->SetLook(LookOf(ballsOn.front()));
    View.BallOn->Object().SetActive(!any && !ballsOn.empty());
    View.AnyColour->Object().SetActive(any);
    mBallsOn = ballsOn;
}

int SnookerScoreboard::PointsLeft(const SnookerRules &judge) const {
    int points = mBallsOn.size() > 1 ? int(BallType::Black) : 0; // the colour that is on
    for (const auto &ball : judge.GetBallList()) {
        if (!ball->IsOnTable()) continue;
        points += ball->BallType == BallType::Red ? SnookerRules::ConcedePerRed : int(ball->BallType);
    }
    return points;
}

// ---- Carom ----

void CaromScoreboard::Init(IngameUIManager &interface) {
    TakeHalves(View);
    NumericScoreboard::Init(interface);
    for (int side : {0, 1}) {
        Engine::Widget &line = side ? *Right.Line : *Left.Line, &entry = AddEntry(line);
        AddText(entry).SetKey("ID_Average");
        mAverages[side] = AddText(entry);
        line.Object().SetActive(true);
    }
    const V2PlayerManager &players = *mGameManager->GamePlayerManager;
    const bool isWhite = players.ThisPlayer()->CaromBall == OrdovaNetwork::CaromBallType::White;
    View.CueMe->SetLook(isWhite ? Looks::White : Looks::Yellow);
    View.CueRival->SetLook(isWhite ? Looks::Yellow : Looks::White);
    UpdateAverageScore(0, 0);
}

void CaromScoreboard::UpdateAverageScore(double left, double right) {
    mAverages[0]->SetText(left == 0 ? "0" : FormatText("{0:n3}", left));
    mAverages[1]->SetText(right == 0 ? "0" : FormatText("{0:n3}", right));
}

} // namespace UI
} // namespace Ordova
