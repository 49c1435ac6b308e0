#include "ai/ShotTrial.h"
#include <algorithm>

namespace Ordova {
using Engine::SphereTouch;
constexpr int MostSteps = 30'000;
constexpr int MostCushions = 9; // of a cue ball that is to meet something

void ShotTrial::Begin(const BallPlaces &balls, int cueBall, const OrdovaNetwork::HitBallData &shot, End end) {
    std::vector<Engine::Vector3> places;
    for (const auto &place : balls) places.push_back(place.value_or(Engine::Vector3(0)));
    mTable.Place(places);
    for (size_t i = 0; i < balls.size(); ++i) mTable.Solver.Spheres[i].InPlay = balls[i].has_value();
    mTable.Strike(cueBall, shot);
    mOutcome = {};
    mCueBall = cueBall;
    mSteps = 0;
    mEnd = end;
}

bool ShotTrial::Run(int &work) {
    while (work >= 0) {
        mTable.Step();
        ++mSteps;
        for (const SphereTouch &touch : mTable.Solver.Touches) Note(touch);
        for (const Engine::TriggerEntry &taken : mTable.Solver.Entries) NoteTaken(taken.Sphere);
        const auto awake = std::ranges::count_if(mTable.Solver.Spheres,
                                                 [](const auto &ball) { return ball.InPlay && !ball.Asleep; });
        work -= int(awake) + 1 + 20 * mTable.Solver.Impacts;
        if (!IsOver()) continue;
        Finish();
        return true;
    }
    return false;
}

void ShotTrial::Note(const SphereTouch &touch) {
    const bool known = mOutcome.FirstBall >= 0;
    if (touch.Kind == SphereTouch::OfWall) {
        if (touch.Sphere == mCueBall && mOutcome.SecondBall < 0) ++mOutcome.Cushions;
        if (known) mOutcome.Railed |= 1u << touch.Sphere;
    }
    if (touch.Kind != SphereTouch::OfSpheres || (touch.Sphere != mCueBall && touch.Other != mCueBall)) return;
    const int ball = touch.Sphere == mCueBall ? touch.Other : touch.Sphere;
    if (!known)
        mOutcome.FirstBall = ball;
    else if (mOutcome.SecondBall < 0 && ball != mOutcome.FirstBall)
        mOutcome.SecondBall = ball;
}

void ShotTrial::NoteTaken(int ball) {
    if (ball == mCueBall)
        mOutcome.IsCueBallLost = true;
    else if (mTable.TakenBy(ball) > 0)
        mOutcome.Pocketed.push_back(ball);
    else
        mOutcome.IsBallLost = true;
}

bool ShotTrial::IsOver() const {
    if (mSteps >= MostSteps || mTable.Solver.AtRest()) return true;
    if (mEnd == End::Rest) return false;
    const Engine::Sphere &ball = mTable.Solver.Spheres[mCueBall];
    const int met = mEnd == End::FirstBall ? mOutcome.FirstBall : mOutcome.SecondBall;
    return met >= 0 || ball.Asleep || !ball.InPlay || mOutcome.Cushions > MostCushions;
}

void ShotTrial::Finish() {
    for (const Engine::Sphere &ball : mTable.Solver.Spheres)
        mOutcome.Balls.push_back(ball.InPlay ? std::optional(ball.Position) : std::nullopt);
}

} // namespace Ordova
