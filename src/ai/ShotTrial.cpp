/*
 * Plays a stroke on its own copy of the table and notes what the cue ball met, what fell and where
 * the balls end up. Begin lays out the balls and strikes. Run then goes on step by step, turning
 * the touches and entries of each step into the outcome, until the shot is over or the caller's
 * work is used up. The trial keeps its state in between, so Run can be called again with new work.
 * Finish appends to the outcome, so the next trial has to start with Begin.
 */
#include "ai/ShotTrial.h"
#include "engine/core/World.h"
#include <algorithm>

namespace Ordova {
using Engine::Sphere;
using Engine::SphereTouch;
constexpr double QuickStep = 0.006;              // seconds; impacts are met at their time all the same
constexpr double Longest = 30, LongestWay = 4;   // seconds, until rest and until the second ball
constexpr int MostCushions = 6;                  // on the way to the second ball
constexpr int WorkOfStep = 4, WorkOfImpact = 30; // beside 1 for each ball

void ShotTrial::Begin(const BallPlaces &balls, int cueBall, const OrdovaNetwork::HitBallData &shot, End end,
                      Care care) {
    std::vector<Engine::Vector3> places;
    // A missing ball still gets an entry, at the origin, so that the numbers stay those of the
    // table's order; the next loop takes it out of play.
    for (const auto &place : balls) places.push_back(place.value_or(Engine::Vector3(0)));
    mTable.Place(places);
    for (size_t i = 0; i < balls.size(); ++i) mTable.Solver.Spheres[i].InPlay = balls[i].has_value();
    mTable.Strike(cueBall, shot);
    mOutcome = {};
    mCueBall = cueBall;
    mTime = 0;
    mEnd = end;
    mCare = care;
}

bool ShotTrial::Run(int &work) {
    while (work >= 0) {
        if (mCare == Care::Exact)
            mTable.Step();
        else
            StepQuickly();
        mTime += mCare == Care::Exact ? Engine::World::StepLength : QuickStep;
        for (const SphereTouch &touch : mTable.Solver.Touches) Note(touch);
        for (const Engine::TriggerEntry &taken : mTable.Solver.Entries) NoteTaken(taken);
        // Three balls without an impact cost 4 + 3 = 7, with two impacts 67. The step is charged
        // after it is made, so work can fall below zero; a shot that ends in that very step still
        // counts as finished.
        work -= WorkOfStep + int(mTable.Solver.Spheres.size()) + WorkOfImpact * mTable.Solver.Impacts;
        if (!IsOver()) continue;
        Finish();
        return true;
    }
    return false;
}

// The same table in longer steps. Its brakes count steps: here slow balls are braked at once.
void ShotTrial::StepQuickly() {
    for (Sphere &ball : mTable.Solver.Spheres) {
        const bool slow =
            ball.Hole < 0 && glm::dot(ball.Velocity, ball.Velocity) < SlowBallBrake::SleepVelocitySqr;
        ball.Drag = slow ? SlowBallBrake::Drag : mData.Feel.Drag;
    }
    mTable.Solver.Step(QuickStep);
    // What was taken is out of play before the next step, while its entry stays for Run to note.
    for (const Engine::TriggerEntry &taken : mTable.Solver.Entries)
        mTable.Solver.Spheres[taken.Sphere].InPlay = false;
}

void ShotTrial::Note(const SphereTouch &touch) {
    const bool hasMet = mOutcome.FirstBall >= 0;
    if (touch.Kind == SphereTouch::OfWall) {
        if (touch.Sphere == mCueBall && mOutcome.SecondBall < 0) ++mOutcome.Cushions;
        if (hasMet) mOutcome.Railed.set(touch.Sphere);
    }
    if (touch.Kind != SphereTouch::OfSpheres || (touch.Sphere != mCueBall && touch.Other != mCueBall)) return;
    const int ball = touch.Sphere == mCueBall ? touch.Other : touch.Sphere;
    if (!hasMet)
        mOutcome.FirstBall = ball;
    else if (mOutcome.SecondBall < 0 && ball != mOutcome.FirstBall)
        mOutcome.SecondBall = ball;
}

void ShotTrial::NoteTaken(const Engine::TriggerEntry &taken) {
    if (taken.Sphere == mCueBall)
        mOutcome.IsCueBallLost = true;
    else if (taken.Owner > 0)
        mOutcome.Pocketed.push_back(taken.Sphere);
    else
        mOutcome.IsBallLost = true;
}

bool ShotTrial::IsOver() const {
    const auto lies = [this](const Sphere &ball) {
        return !ball.InPlay || ball.Asleep || (mCare == Care::Quick && ball.Velocity == Engine::Vector3(0));
    };
    if (mTime >= Longest || std::ranges::all_of(mTable.Solver.Spheres, lies)) return true;
    // The sixth cushion is still allowed, the seventh ends the trial.
    return mEnd == End::SecondBall &&
           (mOutcome.SecondBall >= 0 || mTime >= LongestWay || mOutcome.Cushions > MostCushions ||
            lies(mTable.Solver.Spheres[mCueBall]));
}

void ShotTrial::Finish() {
    for (const Sphere &ball : mTable.Solver.Spheres)
        mOutcome.Balls.push_back(ball.InPlay ? std::optional(ball.Position) : std::nullopt);
}

} // namespace Ordova
