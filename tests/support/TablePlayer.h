/*
 * Plays whole matches through the game's own entry points: shots go to HitCueBall, while placing
 * the cue ball and nominating a free ball are done with touches on the screen. Play is called once
 * per frame and picks at most one action from the match's state. On tables with pockets, Best
 * rates each permitted ball against each pocket, and both Shoot and Place build on its plan. On
 * tables without pockets, random directions are tried on a copy of the physics until one scores.
 */
#pragma once
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "match/SnookerFreeBall.h"
#include "match/V2EightballReposition.h"
#include "match/V2SnookerReposition.h"
#include "match/rules/SnookerRules.h"
#include "match_ui/IngameUIManager.h"
#include "support/MatchWorld.h"
#include "table/TableGeometry.h"
#include "table/V2Ball.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"
#include <limits>

// Plays a match for everybody at the screen, not too well: works out each shot from the balls as they lie,
// and places the cue ball with a finger on the table.
class TablePlayer {
public:
    double Unsteadiness = 0.5; // degrees that a shot may be off
    int Shots = 0;

    TablePlayer(MatchWorld &world, Ordova::V2VantikGameManager &match)
        : mWorld(world), mMatch(match), mTable(Ordova::TableGeometry::Of(match.TheGameType)) {}

    // One frame of play.
    void Play() {
        // The order matters: a free ball is nominated before anything else, and the cue ball is
        // placed before a shot. The frame below runs in any case, so the match moves on while
        // there is nothing to do.
        if (mMatch.SnookerFreeBall && mMatch.SnookerFreeBall->IsActive())
            Nominate();
        else if (mMatch.IsRepositionActive() && mMatch.AreBallsResting)
            Place();
        else if (mMatch.Cue->IsCueEnabled() && mMatch.IsAvailableToPlay())
            Shoot();
        mWorld.Frame(1 / 60.);
    }

private:
    using Vector3 = Engine::Vector3;
    struct Plan {
        Vector3 Ghost{0}, Direction{0}; // where the cue ball must meet the ball; the way to the pocket
        double Cost = std::numeric_limits<double>::max();
    };

    // The easiest pot from there; from anywhere, the ball with the shortest way to a pocket.
    Plan Best(const Vector3 *from) const {
        // Starts at the highest possible cost, so any real plan replaces it. If no ball may be hit
        // it is returned unchanged, which Shoot detects by its cost.
        Plan best;
        for (const auto &ball : mMatch.BallsOnTable()) {
            if (!mMatch.GameRules->CanHitBall(*ball)) continue;
            const Vector3 place = ball->Transform.Position();
            for (const auto &pocket : mTable.Pockets()) {
                const Vector3 way = Flat(pocket.Mouth - place);
                Plan plan{place - Engine::Normalized(way) * 2. * mTable.BallRadius, Engine::Normalized(way),
                          0};
                plan.Cost = Engine::Length(way) + Engine::Angle(way, pocket.Out);
                // A blocked path makes a pot dearer but does not rule it out, so there is a plan
                // even when every ball is covered.
                if (!IsClear(place, pocket.Mouth, *ball)) plan.Cost += 200;
                if (from) {
                    const Vector3 run = Flat(plan.Ghost - *from);
                    const double cut = Engine::Angle(run, way);
                    // For example, a run of 20 with a cut of 30 degrees adds 10 + 45 = 55. A cut
                    // of 80 degrees adds 320 and the extra 500 besides the run.
                    plan.Cost += Engine::Length(run) / 2 + cut * cut / 20 + (cut > 75 ? 500 : 0);
                    if (!IsClear(*from, plan.Ghost, *ball)) plan.Cost += 300;
                }
                if (plan.Cost < best.Cost) best = plan;
            }
        }
        return best;
    }

    void Shoot() {
        const bool isBreak = mMatch.GameRules->IsBreakShot();
        const Vector3 from = mMatch.Cue->TheCueBall->transform().Position();
        Vector3 target = mMatch.BallsOnTable().front()->Transform.Position();
        // Without pockets the shot is played just as it was tried out, with no unsteadiness added.
        if (!mTable.HasPockets()) {
            mMatch.HitCueBall({CaromDirection(from), {0, 0, 0}, CaromPower});
            ++Shots;
            return;
        }
        // The break keeps the first ball's centre as its target; other shots aim at the ghost, so
        // that the ball leaves towards the pocket.
        if (!isBreak)
            if (const Plan plan = Best(&from); plan.Cost < 1e9) target = plan.Ghost;
        // Turns the aim by a random angle to either side, at most Unsteadiness degrees.
        const double off = Engine::Random::Range(-Unsteadiness, Unsteadiness);
        const Vector3 direction =
            Engine::AngleAxis(off, Engine::Up) * Engine::Normalized(Flat(target - from));
        mMatch.HitCueBall({direction, {0, 0, 0}, isBreak ? 150. : Engine::Random::Range(50., 90.)});
        ++Shots;
    }

    // Tries directions out on a copy of the table until one scores.
    static constexpr double CaromPower = 120;
    // If none of the tries scores, the last direction is played anyway, so the match does not
    // stall.
    Vector3 CaromDirection(Vector3 from) const {
        constexpr int Tries = 120;
        Vector3 direction{1, 0, 0};
        for (int i = 0; i < Tries; ++i) {
            direction = Engine::AngleAxis(Engine::Random::Range(0., 360.), Engine::Up) * Engine::Forward;
            if (Scores(mWorld.Physics.Solver, from, direction)) break;
        }
        return direction;
    }
    // The solver is taken by value on purpose: each trial rolls its own copy and leaves the
    // match's balls where they are.
    bool Scores(Engine::SphereSolver table, Vector3 from, Vector3 direction) const {
        // The cue ball is recognised by its place, so a sphere must lie within 0.1 of from for the
        // search to end.
        int own = 0, cushions = 0, met = -1;
        while (Engine::Length(table.Spheres[own].Position - from) > 0.1) ++own;
        table.Spheres[own].Velocity = direction * CaromPower;
        // A sphere at rest may be asleep, so it is woken to make the new velocity count.
        table.Spheres[own].Asleep = false;
        for (int step = 0; step < 4000 && !table.AtRest(); ++step) {
            table.Step(Engine::World::StepLength);
            for (const Engine::SphereTouch &touch : table.Touches) {
                if (touch.Sphere != own && (touch.Kind != touch.OfSpheres || touch.Other != own)) continue;
                if (touch.Kind == touch.OfWall) ++cushions;
                if (touch.Kind != touch.OfSpheres) continue;
                const int other = touch.Sphere == own ? touch.Other : touch.Sphere;
                // Meeting the same ball again is passed over. The second different ball decides:
                // enough for Carom, otherwise only after at least three cushions.
                if (met >= 0 && other != met)
                    return mMatch.TheGameType == Ordova::GameType::Carom || cushions >= 3;
                met = other;
            }
        }
        return false;
    }

    void Place() {
        const Ordova::BallInHand &hand = mMatch.EightballRep
                                             ? static_cast<Ordova::BallInHand &>(*mMatch.EightballRep)
                                             : *mMatch.SnookerRep;
        const auto bounds = hand.RepositionBounds();
        const Plan plan = Best(nullptr);
        // Used when no spot behind the easiest ball will do: near the high x end, with a random z.
        // While repositioning stays active, the next call of Play draws another.
        Vector3 place{Engine::Lerp(bounds.Min.x, bounds.Max.x, 0.9), 0, Engine::Random::Range(-2., 2.)};
        // Ten spots, from 6 down to 1.5 behind the ghost; the farthest that is allowed and free
        // wins.
        for (double back = 6; back > 1; back -= 0.5) { // straight behind the easiest ball
            const Vector3 spot = plan.Ghost - plan.Direction * back;
            // For the snooker break the bounds are not enough: the spot must also lie within the
            // circle around the pivot.
            const bool inD = !mMatch.SnookerRep || !mMatch.SnookerRep->IsBreakRepositionArea() ||
                             Engine::Length(Flat(spot - mMatch.SnookerRep->PivotPoint())) <
                                 mMatch.SnookerRep->PivotRadius();
            // The bounds are flat, so their y is the table's z.
            const bool inside = inD && spot.x > bounds.Min.x && spot.x < bounds.Max.x &&
                                spot.z > bounds.Min.y && spot.z < bounds.Max.y;
            if (inside && hand.IsFree(spot)) {
                place = spot;
                break;
            }
        }
        Tap(place);
    }

    void Nominate() {
        // Throws std::bad_cast if the rules are not snooker's, and needs at least one selectable
        // ball.
        auto &rules = dynamic_cast<Ordova::SnookerRules &>(*mMatch.GameRules);
        Tap(rules.FreeBallSelectables.front()->transform().Position());
    }

    // Simulation places are scaled to rendered ones before the camera turns them into pixels.
    // Press and release get a frame each, so the game sees both.
    void Tap(Vector3 place) {
        const Vector3 screen =
            mMatch.GameCameraManager->TopCamera()->WorldToScreen(place * mMatch.RenderScaleMultiplier());
        mWorld.Input.ReportTouch(0, Engine::TouchPhase::Began, {screen.x, screen.y});
        mWorld.Frame(1 / 60.);
        mWorld.Input.ReportTouch(0, Engine::TouchPhase::Ended, {screen.x, screen.y});
        mWorld.Frame(1 / 60.);
    }

    // Measures how far each ball lies from the straight path. On a path from x 0 to x 10 with
    // radius 0.5, a ball at x 4 and z 0.8 blocks, since 0.8 is less than two radii.
    bool IsClear(Vector3 from, Vector3 to, const Engine::SceneObject &except) const {
        const Vector3 way = Flat(to - from), ahead = Engine::Normalized(way);
        for (const auto &ball : mMatch.BallsOnTable()) {
            if (&*ball == &except) continue;
            const Vector3 off = Flat(ball->Transform.Position() - from);
            const double along = glm::dot(off, ahead);
            if (along <= 0 || along >= Engine::Length(way)) continue;
            if (Engine::Length(off - ahead * along) < 2 * mTable.BallRadius) return false;
        }
        return true;
    }
    // Drops the height, so that lengths and angles are those on the cloth.
    static Vector3 Flat(Vector3 v) { return {v.x, 0, v.z}; }

    MatchWorld &mWorld;
    Ordova::V2VantikGameManager &mMatch;
    const Ordova::TableGeometry &mTable;
};
