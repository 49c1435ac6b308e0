/*
 * Picks a shot by trying candidates on a copy of the table, while the match itself is only read.
 * Choose takes its candidates first from Lines, the straight pots sorted by cost, and then from
 * random directions. Try sets the copy to the balls' present places, strikes, and steps it until
 * the shot can be judged foul, legal or scored. Place uses the same lines, without a starting
 * point, to find a spot for a cue ball in hand. Ball indices are shared between the match's Balls
 * and the copy's spheres, so both must keep the same order.
 */
#include "support/ShotChooser.h"
#include "engine/math/Random.h"
#include "match/BallInHand.h"
#include "match/V2EightballReposition.h"
#include "match/V2SnookerReposition.h"
#include "table/TableData.h"
#include "table/V2Ball.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"
#include <algorithm>
using namespace Ordova;
using Engine::Vector3;

namespace {
Vector3 Flat(Vector3 v) {
    return {v.x, 0, v.z};
}
} // namespace

// The search for the cue ball's index has no end test: the cue ball's object must be among
// match.Balls.
ShotChooser::ShotChooser(const V2VantikGameManager &match)
    : mMatch(match), mTable(TableGeometry::Of(match.TheGameType)), mCopy(TableData::Of(match.TheGameType)) {
    while (match.Balls[mCueBall].Get() != &match.Cue->TheCueBall->Object()) ++mCueBall;
}

bool ShotChooser::MayHit(int ball) const {
    return !mMatch.GameRules || mMatch.GameRules->CanHitBall(*mMatch.Balls[ball]);
}

ShotChooser::Shot ShotChooser::Choose() {
    const Vector3 from = mMatch.Balls[mCueBall]->Transform.Position();
    // The break is not tried out; it goes straight at the first ball on the table, and Counts
    // stays false.
    if (mTable.HasPockets() && mMatch.GameRules && mMatch.GameRules->IsBreakShot())
        return {Engine::Normalized(Flat(mMatch.BallsOnTable().front()->Transform.Position() - from)), 0.68};

    Shot legal;
    // Only a scoring shot ends the search. A legal one is kept as a fallback, and a later legal
    // one replaces it.
    const auto counts = [&](const Shot &shot) {
        const Outcome outcome = Try(shot);
        if (outcome == Legal) legal = shot;
        return outcome == Scored;
    };
    if (mTable.HasPockets()) {
        constexpr size_t MostLines = 8;
        const std::vector<Line> lines = Lines(&from);
        for (size_t i = 0; i < std::min(MostLines, lines.size()); ++i)
            for (const double pull : {0.3, 0.45}) {
                const Shot shot{Engine::Normalized(Flat(lines[i].Ghost - from)), pull, true};
                if (counts(shot)) return shot;
            }
        if (legal.Counts) return legal;
    }
    // With pockets the first legal shot ends this loop; without them all 300 tries may be used in
    // search of a score.
    const int tries = mTable.HasPockets() ? 60 : 300;
    for (int i = 0; i < tries; ++i) {
        const Vector3 way = Engine::AngleAxis(Engine::Random::Range(0., 360.), Engine::Up) * Engine::Forward;
        const Shot shot{way, mTable.HasPockets() ? 0.3 : 0.6, true};
        if (counts(shot)) return shot;
        if (mTable.HasPockets() && legal.Counts) break;
    }
    // A shot that is merely legal leaves here with Counts false. If none was found, this is the
    // default shot, along x with pull 0.3.
    legal.Counts = false;
    return legal;
}

ShotChooser::Outcome ShotChooser::Try(const Shot &shot) {
    std::vector<Vector3> places;
    for (const auto &ball : mMatch.Balls) places.push_back(ball->Transform.Position());
    mCopy.Place(places);
    for (size_t i = 0; i < places.size(); ++i)
        mCopy.Solver.Spheres[i].InPlay = mMatch.Balls[i]->Find<V2Ball>()->State() == BallState::OnTable;
    const V2Cue &cue = *mMatch.Cue;
    const double lift = Engine::Length(cue.ForceDirection); // a raised cue drives less
    mCopy.Strike(mCueBall, {shot.Direction * lift, {0, 0, 0}, cue.PowerOf(shot.Pull)});

    const bool pocketless = !mTable.HasPockets();
    int first = -1, cushions = 0;
    // The step limit ends a trial that never comes to rest; it is then judged by what has happened
    // so far.
    for (int step = 0; step < 20000 && !mCopy.Solver.AtRest(); ++step) {
        mCopy.Step();
        for (const Engine::SphereTouch &touch : mCopy.Solver.Touches) {
            const bool ofBalls = touch.Kind == touch.OfSpheres;
            // In a touch of two balls the cue ball may stand on either side, so both are checked.
            if (touch.Sphere != mCueBall && !(ofBalls && touch.Other == mCueBall)) continue;
            if (touch.Kind == touch.OfWall) ++cushions;
            if (!ofBalls) continue;
            const int other = touch.Sphere == mCueBall ? touch.Other : touch.Sphere;
            if (first < 0 && !pocketless && !MayHit(other)) return Foul;
            // Touching the first ball again changes nothing; a second, different ball decides.
            // Outside Carom, two cushions before it make the shot legal and three make it score.
            if (pocketless && first >= 0 && other != first)
                return mMatch.TheGameType == GameType::Carom || cushions >= 3 ? Scored : Legal;
            if (first < 0) first = other;
        }
        if (mCopy.TakenBy(mCueBall) >= 0) return Foul;
    }
    if (first < 0) return Foul;
    Outcome outcome = Legal;
    for (int i = 0; i < int(mMatch.Balls.size()); ++i) {
        if (mCopy.TakenBy(i) < 0) continue;
        // One potted ball that may not be hit spoils the shot, even if another has already scored.
        if (!MayHit(i)) return Foul;
        outcome = Scored;
    }
    return outcome;
}

std::vector<ShotChooser::Line> ShotChooser::Lines(const Vector3 *from) const {
    std::vector<Line> lines;
    for (int i = 0; i < int(mMatch.Balls.size()); ++i) {
        const Engine::SceneObject &ball = *mMatch.Balls[i];
        if (i == mCueBall || ball.Find<V2Ball>()->State() != BallState::OnTable || !MayHit(i)) continue;
        const Vector3 place = ball.Transform.Position();
        for (const auto &pocket : mTable.Pockets()) {
            const Vector3 way = Flat(pocket.Mouth - place);
            // The ghost lies two radii behind the ball, seen from the pocket: ball at x 10, pocket
            // at x 20 and radius 0.5 put it at x 9.
            Line line{place - Engine::Normalized(way) * 2. * mTable.BallRadius, Engine::Normalized(way)};
            line.Cost = Engine::Length(way) + Engine::Angle(way, pocket.Out);
            if (!IsClear(place, pocket.Mouth, ball)) continue;
            if (from) {
                const Vector3 run = Flat(line.Ghost - *from);
                const double cut = Engine::Angle(run, way);
                if (cut > 75 || !IsClear(*from, line.Ghost, ball)) continue;
                // The cut counts by its square: 10 degrees add 5 to the cost, 40 degrees add 80.
                line.Cost += Engine::Length(run) / 2 + cut * cut / 20;
            }
            lines.push_back(line);
        }
    }
    std::ranges::sort(lines, {}, &Line::Cost);
    return lines;
}

bool ShotChooser::IsClear(Vector3 from, Vector3 to, const Engine::SceneObject &except) const {
    const Vector3 way = Flat(to - from), ahead = Engine::Normalized(way);
    return std::ranges::none_of(mMatch.BallsOnTable(), [&](const auto &ball) {
        const Vector3 off = Flat(ball->Transform.Position() - from);
        const double along = glm::dot(off, ahead);
        // A ball exactly at the start has along 0 and so does not block.
        return &*ball != &except && along > 0 && along < Engine::Length(way) &&
               Engine::Length(off - ahead * along) < 2 * mTable.BallRadius;
    });
}

Vector3 ShotChooser::Place() {
    const BallInHand &hand =
        mMatch.EightballRep ? static_cast<BallInHand &>(*mMatch.EightballRep) : *mMatch.SnookerRep;
    const auto [least, most] = hand.Area().Around();
    const double margin = mTable.BallRadius;
    // Tries nine spots per line, from 6 down to 2 behind the ghost, cheapest line first.
    for (const Line &line : Lines(nullptr))
        for (double back = 6; back > 1.5; back -= 0.5) {
            const Vector3 spot = line.Ghost - line.Way * back;
            if (spot.x > least.x + margin && spot.x < most.x - margin && spot.z > least.y + margin &&
                spot.z < most.y - margin && hand.IsFree(spot))
                return spot;
        }
    // No line gave a spot: scan the area from its high x end in steps of one radius, and keep the
    // marker's place if nothing is free.
    for (double x = most.x - margin; x > least.x; x -= margin)
        for (double z = least.y + margin; z < most.y; z += margin)
            if (hand.IsFree({x, margin, z})) return {x, margin, z};
    return hand.MarkerPosition();
}
