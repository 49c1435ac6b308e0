#include "ai/PocketAgent.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "foundation/Extensions.h"
#include "match/V2EightballReposition.h"
#include "match/V2SnookerReposition.h"
#include "match/V2VantikGameManager.h"
#include "table/TableGeometry.h"
#include <algorithm>

namespace Ordova {
using Engine::Random;
using Engine::Vector3;
constexpr size_t MostTargets = 6, MostIdeas = 8; // pots that are tried out; shots that are checked
constexpr double PowerShares[] = {0.5, 0.75, 1, 1.4};
const Engine::Vector2 Spins[] = {{0, 0}, {0, -0.75}, {0, 0.6}, {0.5, 0}, {-0.5, 0}};
constexpr double CueDistance = 5;  // units behind a ball, where the cue ball is placed for it
constexpr double MarkerSpeed = 30; // units a second
constexpr double NextWeight = 0.9; // of the next pot, against this one

void PocketAgent::Initialize(const VantikAgentStats &stats, V2VantikPlayer &player) {
    VantikAgent::Initialize(stats, player);
    mSight = std::make_unique<PocketSight>(Match().TheGameType);
}

// ---- Looking for a shot ----

Engine::Routine PocketAgent::GenerateShot() {
    if (Match().GameRules->IsBreakShot()) {
        Found(GetBreakShot());
        co_return;
    }
    mBestValue = -1e9;
    co_await GeneratePot();
    if (mBestValue < 0) co_await GenerateSafeShot();
}

Engine::Routine PocketAgent::GeneratePot() {
    // A miss costs what the other player makes of it: one of the same level, with an ordinary pot.
    AgentTargetData ordinary;
    ordinary.BallToPocket = 12; // units
    ordinary.Tolerance = 3;     // degrees
    const double missCost = 0.6 * Chance(ordinary);

    std::vector<Idea> ideas;
    std::vector<AgentTargetData> targets = GetTargets();
    targets.resize(std::min(targets.size(), MostTargets));
    for (const AgentTargetData &target : targets) {
        const double chance = Chance(target);
        for (const double share : PowerShares)
            for (const Engine::Vector2 &spin : Spins) {
                Idea idea{ShotAt(target), target.Ball};
                idea.Shot.Power = std::min(idea.Shot.Power * share, MaxPower());
                idea.Shot.Spin = spin;
                ShotOutcome outcome = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Quick);
                const Verdict verdict = Judge(outcome);
                if (!verdict.KeepsTurn || std::ranges::count(outcome.Pocketed, target.Ball) == 0) continue;
                idea.Value = chance * (verdict.Gain + NextWeight * Ease(outcome.Balls, verdict.Next)) -
                             (1 - chance) * missCost;
                ideas.push_back(idea);
            }
    }
    std::ranges::stable_sort(ideas, std::greater(), &Idea::Value);
    if (!ideas.empty()) Found(ideas.front().Shot);
    ideas.resize(std::min(ideas.size(), MostIdeas));
    for (const Idea &idea : ideas) {
        ShotOutcome outcome = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Exact);
        const Verdict verdict = Judge(outcome);
        if (!verdict.KeepsTurn || std::ranges::count(outcome.Pocketed, idea.Ball) == 0) continue;
        Found(idea.Shot);
        mBestValue = idea.Value;
        break;
    }
}

// Any shot that meets a ball on, without a foul, and leaves the other player little.
Engine::Routine PocketAgent::GenerateSafeShot() {
    constexpr double powers[] = {0.2, 0.32, 0.45};
    std::vector<Idea> ideas;
    const std::vector<AgentShotStats> ways = GetSafeWays();
    for (const AgentShotStats &way : ways)
        for (const double power : powers) {
            Idea idea{way};
            idea.Shot.Power = power;
            ShotOutcome outcome = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Quick);
            const Verdict verdict = Judge(outcome);
            if (verdict.IsFoul) continue;
            if (!verdict.KeepsTurn)
                idea.Value = -Ease(outcome.Balls, verdict.Next) - Nearness(outcome, verdict.Next);
            ideas.push_back(idea);
        }
    std::ranges::stable_sort(ideas, std::greater(), &Idea::Value);
    for (const Idea &idea : ideas) {
        if (idea.Value <= mBestValue) break;
        ShotOutcome outcome = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Exact);
        if (Judge(outcome).IsFoul) continue;
        Found(idea.Shot);
        mBestValue = idea.Value;
        break;
    }
}

// Straight at a ball on, as thick or thin as it comes; if there is no such way, off a cushion.
std::vector<AgentShotStats> PocketAgent::GetSafeWays() const {
    constexpr double step = 0.5, cushionStep = 3; // degrees
    constexpr double cushionAim = 20;             // units: a point on the way there
    constexpr size_t most = 40;
    const BallPlaces balls = Balls();
    const BallSet on = BallsOn();
    std::vector<AgentShotStats> straight, cushion;
    for (double heading = 0; heading < 360; heading += step) {
        const Vector3 way = TransformExtensions::RotateYDegree(Engine::Right, heading);
        const auto [ball, distance] = mSight->FirstContact(balls, CueBallPlace(), way);
        AgentShotStats shot;
        if (ball >= 0 && on[ball]) {
            shot.CueTarget = CueBallPlace() + way * distance;
            shot.DegreePos = *balls[ball];
            straight.push_back(shot);
        } else if (ball < 0 && std::fmod(heading, cushionStep) == 0) {
            shot.CueTarget = CueBallPlace() + way * cushionAim;
            shot.DegreePos = shot.CueTarget - way;
            cushion.push_back(shot);
        }
    }
    if (straight.empty()) return cushion;
    while (straight.size() > most) straight.erase(straight.begin() + Random::Range(0, int(straight.size())));
    return straight;
}

AgentShotStats PocketAgent::ShotAt(const AgentTargetData &target) const {
    AgentShotStats shot;
    shot.IsToScore = true;
    shot.CueTarget = target.TargetPos;
    shot.DegreePos = *Balls()[target.Ball];
    shot.MissDistance = target.BallToPocket;
    shot.Power = GetNormalShotPower(Engine::Length(target.TargetPos - CueBallPlace()) + target.BallToPocket);
    return shot;
}

AgentShotStats PocketAgent::GetPlainShot() const {
    const auto targets = GetTargets();
    return targets.empty() ? GetFullContact() : ShotAt(targets.front());
}

// With the nearest ball that can be reached.
AgentShotStats PocketAgent::GetFullContact() const {
    const BallPlaces balls = Balls();
    BallSet on = BallsOn();
    if (on.none()) on.set(); // whatever lies there
    AgentTargetData nearest;
    double least = 1e9;
    for (size_t i = 0; i < balls.size(); ++i) {
        if (!on[i] || !balls[i] || int(i) == mCueBallIndex) continue;
        BallSet except;
        except.set(i).set(mCueBallIndex);
        const double blocked = mSight->IsWayFree(balls, CueBallPlace(), *balls[i], except) ? 0 : 1000;
        const double distance = Engine::Length(*balls[i] - CueBallPlace()) + blocked;
        if (distance >= least) continue;
        least = distance;
        nearest.Ball = int(i);
        nearest.TargetPos = *balls[i] + Engine::Normalized(CueBallPlace() - *balls[i]) * 2. *
                                            TableGeometry::Of(Match().TheGameType).BallRadius;
    }
    AgentShotStats shot = ShotAt(nearest);
    shot.IsToScore = false;
    return shot;
}

AgentShotStats PocketAgent::GetBreakShot() const {
    AgentShotStats shot = GetFullContact();
    const int steps = Random::Range(AgentStats.PowerInterval[0], AgentStats.PowerInterval[1] + 1);
    shot.Power = std::min(steps * 2 / 32., MaxPower());
    return shot;
}

// ---- How good it is ----

std::vector<AgentTargetData> PocketAgent::GetTargets() const {
    return mSight->GetTargets(Balls(), CueBallPlace(), BallsOn());
}

bool PocketAgent::IsPoolFoul(const ShotOutcome &shot) const {
    return shot.FirstBall < 0 || !BallsOn()[shot.FirstBall] || shot.IsCueBallLost || shot.IsBallLost ||
           (shot.Pocketed.empty() && shot.Railed.none());
}

double PocketAgent::GetNormalShotPower(double distance) const {
    const TableGeometry &table = TableGeometry::Of(Match().TheGameType);
    const double longest = std::hypot(table.Length, table.Width) + 10;
    const double steps = AgentStats.PowerInterval[1] - 1 - (longest - std::min(distance, longest)) / 8;
    return std::clamp(steps / 32, 0., MaxPower());
}

double PocketAgent::Chance(const AgentTargetData &target, double leastMiss) const {
    const double miss = std::max(MissAngle(target.BallToPocket), leastMiss);
    if (miss <= target.Tolerance) return 1;
    const double over = 1 - target.Tolerance / miss;
    return 1 - over * over;
}

double PocketAgent::Ease(const BallPlaces &balls, BallSet on) const {
    constexpr double steadiness = 2; // degrees: even the best prefers an easy pot
    if (!balls[mCueBallIndex]) return 0;
    std::vector<double> ease(balls.size()); // of each ball
    for (const AgentTargetData &target : mSight->GetTargets(balls, *balls[mCueBallIndex], on)) {
        const double cut = target.ShotAngle / 90;
        ease[target.Ball] = std::max(ease[target.Ball], Chance(target, steadiness) * (1 - cut * cut / 2));
    }
    std::ranges::partial_sort(ease, ease.begin() + 2, std::greater());
    constexpr double second = 0.2; // a choice is worth something
    return (ease[0] + second * ease[1]) / (1 + second);
}

// The farther the other player's balls, the better a safe shot: from 0.1 down to 0 a table's length away.
double PocketAgent::Nearness(const ShotOutcome &shot, BallSet on) const {
    constexpr double weight = 0.1;
    const double length = TableGeometry::Of(Match().TheGameType).Length;
    double nearest = length;
    for (size_t i = 0; i < shot.Balls.size(); ++i)
        if (on[i] && shot.Balls[i])
            nearest = std::min(nearest, Engine::Length(*shot.Balls[i] - *shot.Balls[mCueBallIndex]));
    return weight * (1 - nearest / length);
}

// ---- Ball in hand ----

BallInHand &PocketAgent::Placement() const {
    if (Match().EightballRep) return *Match().EightballRep;
    return *Match().SnookerRep;
}

void PocketAgent::BeginRepositionTurn() {
    BeginTurn([this] { return PlaceCueBall(); });
}

Engine::Routine PocketAgent::PlaceCueBall() {
    co_await Pause(1);
    co_await Engine::Until([this] { return Match().AreBallsResting && Match().CheckBallsResting(); });
    BallInHand &hand = Placement();
    const Vector3 place = ChoosePlace();
    while (!mIsLate && hand.MarkerPosition() != place) {
        hand.SetMarkerPosition(
            Engine::MoveTowards(hand.MarkerPosition(), place, MarkerSpeed * World().FrameTime()));
        co_await Engine::NextFrame();
    }
    co_await Pause(0.5);
    EndTurn();
    if (IsMyTurn()) Match().ApplyEndReposition(place);
}

// The place with the easiest pot; if there is none, one from which the pack can be struck on either side.
Vector3 PocketAgent::ChoosePlace() const {
    const BallInHand &hand = Placement();
    const auto [min, max] = hand.RepositionBounds();
    const BallPlaces balls = Balls();
    const BallSet on = BallsOn();

    std::vector<Vector3> places;
    for (const AgentTargetData &target : mSight->GetTargetsInHand(balls, on)) {
        const Vector3 back = Engine::Normalized(target.TargetPos - *balls[target.Ball]) * CueDistance;
        for (const double aside : {10, -10, 30, -30})
            places.push_back(target.TargetPos + TransformExtensions::RotateYDegree(back, aside));
    }
    constexpr int rows = 4;
    for (int i = 0; i <= rows; ++i)
        for (int j = 0; j <= 2 * rows; ++j)
            places.push_back({Engine::Lerp(min.x, max.x, double(i) / rows), 0,
                              Engine::Lerp(min.y, max.y, 0.5 * j / rows)});
    const double side = Random::Range(0, 2) * 2 - 1;
    places.push_back({hand.MarkerPosition().x, 0, side * max.y * Random::Range(0.5, 0.7)});

    Vector3 best = hand.MarkerPosition();
    double least = 1e9;
    for (Vector3 place : places) {
        place.y = best.y;
        const Vector3 wanted = place;
        if (!hand.Confine(place) || place != wanted || !hand.IsFree(place)) continue;
        constexpr double noPot = 1e6;
        const auto targets = mSight->GetTargets(balls, place, on);
        const double cost = targets.empty() ? noPot : targets.front().Cost;
        if (cost > least || (cost == least && cost < noPot)) continue; // of those without a pot, the last
        least = cost;
        best = place;
    }
    return best;
}

} // namespace Ordova
