#include "match_ui/PoolScoreboard.h"
#include "engine/ui/Tween.h"
#include "foundation/ui/BallImage.h"
#include "foundation/ui/ColorAnimationController.h"
#include "match/V2VantikGameManager.h"
#include "table/V2PoolBall.h"
#include "views/Looks.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using OrdovaNetwork::EightBallType;

void PoolScoreboard::AddBalls(Engine::Widget &row, int first, int last, double size) {
    for (int number = first; number <= last; ++number) {
        BallImage &ball = AddBall(row, number, Looks::Ball, size);
        ball.Potted = !IsOnTable(number);
        mBed.push_back(ball);
    }
}
void PoolScoreboard::OnFrame() {
    mOnTable = 0;
    for (const auto &ball : mGameManager->BallsOnTable()) mOnTable |= 1u << V2PoolBall::NumberOf(ball->Name);
    for (const auto &ball : mBed) {
        const bool potted = !IsOnTable(ball->Number);
        if (potted && !ball->Potted) Point(*ball);
        ball->Potted = potted;
    }
}

// ---- Eight-ball ----

void EightballScoreboard::Init(IngameUIManager &interface) {
    TakeHalves(View);
    Scoreboard::Init(interface);
    AddBalls(*View.Open, 1, 15, 36);
}

void EightballScoreboard::InitBed(EightBallType ofThisPlayer) {
    if (!mGroups[0].empty()) return;
    const bool solids = ofThisPlayer == EightBallType::Solids;
    for (int side : {0, 1}) {
        mBed.clear();
        Engine::Widget &row = side ? *Right.Line : *Left.Line;
        const int first = solids == (side == 0) ? 1 : 9;
        AddBalls(row, first, first + 6, 36);
        AddBalls(row, 8, 8, 36);
        mGroups[side] = mBed;
        row.Object().SetActive(true);
    }
    mBed.insert(mBed.begin(), mGroups[0].begin(), mGroups[0].end());

    constexpr double seconds = 0.4, width = 1180; // the board closes round the two rows
    View.Open->Object().SetActive(false);
    const double from = *View.Board->Place.Width;
    Engine::Tween::Run(*this, seconds, [this, from](double t) {
        View.Board->Place.Width = float(Engine::Lerp(from, width, t));
    });
}

void EightballScoreboard::OnFrame() {
    PoolScoreboard::OnFrame();
    for (const auto &group : mGroups) {
        if (group.empty()) continue;
        const auto potted = [](const auto &ball) { return ball->Potted; };
        group.back()->Next = std::all_of(group.begin(), group.end() - 1, potted) && !group.back()->Potted;
    }
}

// ---- Nine-ball ----

void NineballScoreboard::Init(IngameUIManager &interface) {
    TakeHalves(View);
    Scoreboard::Init(interface);
    AddBalls(*View.Balls, 1, 9, 42);
    mPulse = gameObject().Add<ColorAnimationController>();
    mPulse->ToColor = Engine::White.Faded(0.3);
    mPulse->Paint = [this](Engine::Color color) {
        for (const auto &ball : mBed) ball->RingAlpha = color.A;
    };
}
void NineballScoreboard::SetBallIndication(int ballNumber) {
    for (const auto &ball : mBed) ball->Next = ball->Number == ballNumber;
    mPulse->SetColorAnimation(ballNumber != 0);
}
void NineballScoreboard::OnFrame() {
    PoolScoreboard::OnFrame();
    mPulse->SetEnabled(!mGameManager->IsGameOver); // else the result would be drawn again and again
}

} // namespace UI
} // namespace Ordova
