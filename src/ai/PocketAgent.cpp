/*
 * Finds and plays shots on tables with pockets. GenerateShot checks the plan, then the direct pots
 * in order of preference, and if none comes true tries pots with varied power and spin. Trials
 * give outcomes, the derived class's Judge turns them into verdicts, and Worth adds what the
 * position is worth to the next player. GetPlainShot needs no trial, and Action moves the cue for
 * the chosen shot. Initialize has to run first, as it makes the sight and the search on which
 * finding targets depends.
 */
#include "ai/PocketAgent.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "foundation/Extensions.h"
#include "match/V2VantikGameManager.h"
#include "table/TableGeometry.h"
#include "table/V2Cue.h"
#include <algorithm>
#include <limits>

namespace Ordova {
using Engine::Random;
using Engine::Vector3;
// At most 6 targets with 4 powers and 5 spins make 120 quick trials; only the best 8 go on to the
// slower check.
constexpr size_t MostTargets = 6, MostIdeas = 8; // pots that are tried out; shots that are checked
constexpr double PowerShares[] = {0.5, 0.75, 1, 1.4};
const Engine::Vector2 Spins[] = {{0, 0}, {0, -0.75}, {0, 0.6}, {0.5, 0}, {-0.5, 0}};
constexpr double NextWeight = 0.9;               // of the next pot, against this one
constexpr double SpinChance = 0.5, Draw = -0.75; // how often a pot is played with draw; its spin point

void PocketAgent::Initialize(const VantikAgentStats &stats, V2VantikPlayer &player) {
    VantikAgent::Initialize(stats, player);
    mSight = std::make_unique<PocketSight>(Match().TheGameType);
    mSearch = std::make_unique<PocketSearch>(Match().TheGameType, *mSight);
}

// ---- Looking for a shot ----

Engine::Routine PocketAgent::GenerateShot() {
    if (Match().GameRules->IsBreakShot()) co_return; // GetPlainShot knows it
    if (HasPlan()) {
        const bool comesTrue = co_await ComesTrue(*mPlan.Shot);
        if (comesTrue) co_return Found(*mPlan.Shot);
    }
    const std::vector<AgentTargetData> targets = GetTargets();
    for (const AgentTargetData &target : targets) {
        // Those that pot nothing are sorted last, so the first of them ends the search.
        if (!target.IsPocketable) break;
        // Kept in a variable because its spin may be drawn at random: the shot that is found must
        // be the one that was tried.
        const AgentShotStats shot = SpunShotAt(target);
        const bool comesTrue = co_await ComesTrue(shot);
        if (comesTrue) co_return Found(shot);
    }
    co_await TryOutIdeas();
}

PocketAgent::Preference PocketAgent::GetPreference() const {
    Preference preference;
    const BallSet on = BallsOn();
    for (int ball = 0; ball < int(Match().Balls.size()); ++ball)
        if (on[ball]) preference.Balls.push_back(ball);
    return preference;
}

// The easy ones as they are found, then the others, the easiest first; then those that pot nothing.
std::vector<AgentTargetData> PocketAgent::GetTargets(const PocketSearch::CueBallFor &from) const {
    const auto [order, mostCost] = GetPreference();
    const BallPlaces balls = Balls();
    std::vector<AgentTargetData> targets;
    for (const int ball : order) {
        const auto found = mSearch->GetTargets(balls, ball, from);
        targets.insert(targets.end(), found.begin(), found.end());
    }
    const auto isEasy = [most = mostCost](const AgentTargetData &target) { return target.Cost < most; };
    // The partition returns the part that isn't easy, so only that is sorted. With a limit of 10,
    // costs 30, 7, 20, 4 become 7, 4, 20, 30: the order of preference outweighs cost among easy
    // pots.
    std::ranges::stable_sort(std::ranges::stable_partition(targets, isEasy), {}, &AgentTargetData::Cost);
    return targets;
}
std::vector<AgentTargetData> PocketAgent::GetTargets() const {
    return GetTargets([place = CueBallPlace()](const BallPlaces &, int, Vector3) { return place; });
}

Engine::RoutineOf<bool> PocketAgent::ComesTrue(AgentShotStats shot) {
    ShotOutcome outcome = co_await Try(shot, ShotTrial::End::Rest, ShotTrial::Care::Exact);
    const Verdict verdict = Judge(outcome);
    // A shot meant to score has to pot its own target, not just something; another one only has to
    // avoid a foul.
    const bool scores = verdict.KeepsTurn && outcome.HasPocketed(shot.TargetBall);
    co_return !verdict.IsFoul && (scores || !shot.IsToScore);
}

// ---- The stroke ----

Engine::Wait PocketAgent::DelayAi(double delays) const {
    // Without a person to imitate, each pause is a single frame; a late one waits for no time.
    if (!PosesAsPerson()) return Engine::NextFrame();
    return Engine::Seconds(mIsLate ? 0 : delays * GetRandomActionDelay());
}

Engine::Routine PocketAgent::Action(AgentShotStats shot, double yaw) {
    constexpr double pullSpeed = 1; // full pulls, a second
    co_await DelayAi(2);
    const std::vector<double> keyframes = GetCueRotationMovements(shot, yaw);
    for (size_t i = 0; i < keyframes.size(); ++i) {
        if (i > 0) co_await DelayAi(1);
        co_await RotateCueToTarget(keyframes[i], 1 / AgentStats.CueRotationSpeed, true);
    }
    co_await DelayAi(4);
    // Spin is set before the pull, so that the cue's tip doesn't jump during it.
    if (shot.Spin != Engine::Vector2(0)) {
        PoseCue(yaw, 0, shot.Spin);
        co_await DelayAi(1.5);
    }
    // Grows with the time of a frame, so a pull to 0.6 takes 0.6 seconds at any frame rate. The
    // loop stops short of the power, which is why the exact pose follows.
    for (double power = 0; power < shot.Power; power += World().FrameTime() * pullSpeed) {
        PoseCue(yaw, power, shot.Spin);
        co_await Engine::NextFrame();
    }
    PoseCue(yaw, shot.Power, shot.Spin);
    co_await DelayAi(0.75);
}

// Where the cue turns, one after the other: people pass the aim on one side and the other, unless it is easy.
std::vector<double> PocketAgent::GetCueRotationMovements(const AgentShotStats &shot, double yaw) const {
    constexpr double easy = 8, least = 0.05, most = 0.15; // units: to the pocket; beside the aim
    std::vector<double> movements{yaw};
    if (!PosesAsPerson() || shot.MissDistance <= easy) return movements;
    // Up to four stops; a single one is possible only in one case out of three.
    const int count = Random::Range(Random::Range(0, 3) == 0 ? 1 : 2, 5);
    const double distance = Engine::Length(shot.CueTarget - CueBallPlace());
    double side = Random::Range(0, 2) * 2 - 1;
    while (int(movements.size()) < count) { // from the last one back: every other one is exact
        const bool isExact = movements.size() % 2 == 0;
        // The same offset is a smaller angle for a farther target: 0.1 units at a distance of 20
        // is about 0.29 degrees. Four stops with side 1 become left of the yaw, exact, right of
        // it, exact, in terms of minus and plus.
        const double aside = isExact ? 0 : std::atan2(Random::Range(least, most), distance);
        movements.insert(movements.begin(), yaw + side * aside * Engine::RadiansToDegrees);
        if (!isExact) side = -side;
    }
    return movements;
}

// ---- If no pot comes true ----

// The best ideas are tried again, exactly and with misses as this level makes them.
Engine::Routine PocketAgent::TryOutIdeas() {
    std::vector<Idea> ideas = co_await FindPots(MostTargets);
    // The lowest number there is, so that the first idea that pots is taken even if its value is
    // negative.
    double mostValue = std::numeric_limits<double>::lowest();
    std::ranges::stable_sort(ideas, std::greater(), &Idea::Value);
    ideas.resize(std::min(ideas.size(), MostIdeas));
    for (const Idea &idea : ideas) {
        ShotOutcome exact = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Exact);
        const Verdict verdict = Judge(exact);
        // The quick trial may have been too kind: what doesn't pot exactly is dropped before its
        // misses cost time.
        if (verdict.IsFoul || !exact.HasPocketed(idea.Shot.TargetBall)) continue;
        double value = Worth(verdict, exact);
        for (const int side : Sides) {
            const double miss = side * MissOf(idea.Shot);
            ShotOutcome missed = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Quick, miss);
            const Verdict ofMissed = Judge(missed);
            value += Worth(ofMissed, missed);
        }
        // The exact shot and each miss count the same, so an idea whose misses leave the other
        // player much loses to a steadier one.
        value /= 1 + std::size(Sides);
        if (value <= mostValue) continue;
        mostValue = value;
        Found(idea.Shot);
    }
}

double PocketAgent::Worth(const Verdict &verdict, const ShotOutcome &shot) const {
    // Also keeps Nearness from reading the place of a cue ball that is lost, as that is a foul.
    if (verdict.IsFoul) return verdict.Gain;
    const double next = Ease(shot.Balls, verdict.Next);
    // With the turn kept, a gain of 1 and an ease of 0.8 give 1.72. With the turn lost, the same
    // ease belongs to the other player and is taken off.
    return verdict.Gain + (verdict.KeepsTurn ? NextWeight * next : -next - Nearness(shot, verdict.Next));
}

Engine::RoutineOf<std::vector<PocketAgent::Idea>> PocketAgent::FindPots(size_t mostTargets) {
    // A miss costs what the other player makes of it: one of the same level, who often has an ordinary pot.
    constexpr double often = 0.6;
    AgentTargetData ordinary;
    ordinary.BallToPocket = 12; // units
    ordinary.Tolerance = 3;     // degrees
    // One cost for every miss; the real positions after a miss are looked at only in TryOutIdeas.
    const double missCost = often * Chance(ordinary);

    std::vector<Idea> ideas;
    std::vector<AgentTargetData> targets = mSight->GetTargets(Balls(), CueBallPlace(), BallsOn());
    targets.resize(std::min(targets.size(), mostTargets));
    for (const AgentTargetData &target : targets) {
        const double chance = Chance(target);
        for (const double share : PowerShares)
            for (const Engine::Vector2 &spin : Spins) {
                Idea idea{ShotAt(target)};
                // The cap can make the stronger shares equal.
                idea.Shot.Power = std::min(idea.Shot.Power * share, MaxPower());
                idea.Shot.Spin = spin;
                ShotOutcome outcome = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Quick);
                const Verdict verdict = Judge(outcome);
                if (!verdict.KeepsTurn || !outcome.HasPocketed(target.Ball)) continue;
                // Chance 0.5, gain 1, ease 0.5 and a miss cost of 0.6 give 0.5 * 1.45 - 0.5 * 0.6
                // = 0.425.
                idea.Value = chance * (verdict.Gain + NextWeight * Ease(outcome.Balls, verdict.Next)) -
                             (1 - chance) * missCost;
                ideas.push_back(idea);
            }
    }
    co_return ideas;
}

AgentShotStats PocketAgent::ShotAt(const AgentTargetData &target) const {
    AgentShotStats shot;
    shot.IsToScore = target.IsPocketable;
    shot.TargetBall = target.Ball;
    shot.CueTarget = target.TargetPos;
    // The target has to be on the table; its place is read without a check.
    shot.DegreePos = *Balls()[target.Ball];
    shot.MissDistance = target.BallToPocket;
    // For the whole way: the cue ball's to the contact and the target's to the pocket.
    shot.Power = GetNormalShotPower(Engine::Length(target.TargetPos - CueBallPlace()) + target.BallToPocket);
    return shot;
}

AgentShotStats PocketAgent::SpunShotAt(const AgentTargetData &target) const {
    AgentShotStats shot = ShotAt(target);
    // A cue ball that would follow into the pocket gets draw without leaving it to chance.
    if (target.FollowsIntoPocket || Random::Value() <= SpinChance) shot.Spin.y = Draw;
    return shot;
}

// The easiest pot, else the first way to meet a ball on.
AgentShotStats PocketAgent::GetPlainShot() const {
    if (Match().GameRules->IsBreakShot()) return GetBreakShot();
    if (HasPlan()) return *mPlan.Shot;
    const std::vector<AgentTargetData> targets = GetTargets();
    // The same order as in GenerateShot, but untried, so this shot may fail.
    return targets.empty() ? GetFullContact().value_or(GetShotAhead()) : SpunShotAt(targets.front());
}

// Wherever the cue points.
AgentShotStats PocketAgent::GetShotAhead() const {
    constexpr int more = 3; // steps of power, at least
    AgentShotStats shot;
    shot.CueTarget = shot.DegreePos =
        CueBallPlace() + TransformExtensions::Get2DPosition(Match().Cue->transform().Forward());
    // The upper end is left out: an interval from 4 to 12 gives 7 to 11 steps. The interval has to
    // be wider than the 3 added.
    const int steps = Random::Range(AgentStats.PowerInterval[0] + more, AgentStats.PowerInterval[1]);
    shot.Power = std::min(steps / VantikAgentStats::PowerSteps, MaxPower());
    return shot;
}

// With the nearest ball on in plain sight.
std::optional<AgentShotStats> PocketAgent::GetFullContact() const {
    const BallPlaces balls = Balls();
    const BallSet on = BallsOn();
    std::optional<AgentTargetData> nearest;
    for (int ball = 0; ball < int(balls.size()); ++ball) {
        if (!on[ball]) continue;
        const Vector3 way = *balls[ball] - CueBallPlace();
        const double distance = Engine::Length(way);
        // Distance is compared first, which spares the search for obstacles. The two balls at the
        // ends of the way don't count as obstacles.
        if ((nearest && distance >= nearest->CueToBall) ||
            !mSight->IsWayFree(balls, CueBallPlace(), *balls[ball], BallSet().set(ball).set(mCueBallIndex)))
            continue;
        const double diameter = 2 * TableGeometry::Of(Match().TheGameType).BallRadius;
        // The cue ball's middle at contact lies a diameter before the ball's: at a distance of 20
        // and a radius of 1, it is 18 away.
        nearest = {
            .Ball = ball, .TargetPos = *balls[ball] - way / distance * diameter, .CueToBall = distance};
    }
    return nearest ? std::optional(ShotAt(*nearest)) : std::nullopt;
}

AgentShotStats PocketAgent::GetBreakShot() const {
    AgentShotStats shot = GetFullContact().value_or(GetShotAhead());
    // Twice the ordinary steps, from the whole interval: 4 to 12 gives 8 to 24, before the cap.
    const int steps = 2 * Random::Range(AgentStats.PowerInterval[0], AgentStats.PowerInterval[1] + 1);
    shot.Power = std::min(steps / VantikAgentStats::PowerSteps, MaxPower());
    return shot;
}

// ---- How good it is ----

bool PocketAgent::HasFouled(const ShotOutcome &shot) const {
    // The check for -1 has to stay in front, as the next one uses the ball as an index.
    return shot.FirstBall < 0 || !BallsOn()[shot.FirstBall] || shot.IsCueBallLost || shot.IsBallLost;
}
bool PocketAgent::IsPoolFoul(const ShotOutcome &shot) const {
    return HasFouled(shot) || (shot.Pocketed.empty() && shot.Railed.none());
}

// The most for the longest way on the table and a bit more, and less for every unit that it is shorter.
double PocketAgent::GetNormalShotPower(double distance) const {
    constexpr double more = 10, unitsAStep = 8;
    const TableGeometry &table = TableGeometry::Of(Match().TheGameType);
    const double longest = std::hypot(table.Length, table.Width) + more;
    // With an upper end of 11, a longest way of 60 and a distance of 20, it is 10 - 40 / 8 = 5
    // steps. Short ways can fall below 0, hence the clamp.
    const double steps =
        AgentStats.PowerInterval[1] - 1 - (longest - std::min(distance, longest)) / unitsAStep;
    return std::clamp(steps / VantikAgentStats::PowerSteps, 0., MaxPower());
}

double PocketAgent::Chance(const AgentTargetData &target, double leastMiss) const {
    const double miss = std::max(Level.MissAt(target.BallToPocket), leastMiss);
    if (miss <= target.Tolerance) return 1;
    // The share of misses within the tolerance if small ones are likelier than large ones, falling
    // evenly to none at the largest. Tolerance 3 and miss 6 give 1 - 0.25 = 0.75.
    const double over = 1 - target.Tolerance / miss;
    return 1 - over * over;
}

double PocketAgent::Ease(const BallPlaces &balls, BallSet on) const {
    constexpr double steadiness = 2; // degrees: even the best prefers an easy pot
    if (!balls[mCueBallIndex]) return 0;
    std::vector<double> ease(balls.size()); // of each ball
    for (const AgentTargetData &target : mSight->GetTargets(balls, *balls[mCueBallIndex], on)) {
        const double cut = target.ShotAngle / 90;
        // Only the best pocket counts for each ball, so two pockets for one ball aren't a choice.
        // A cut of 45 degrees takes off an eighth.
        ease[target.Ball] = std::max(ease[target.Ball], Chance(target, steadiness) * (1 - cut * cut / 2));
    }
    // Needs at least two places in the list, the cue ball's included.
    std::ranges::partial_sort(ease, ease.begin() + 2, std::greater());
    constexpr double second = 0.2; // a choice is worth something
    // Eases of 0.8 and 0.5 give 0.9 / 1.2 = 0.75; 0.8 alone gives 0.67. The division keeps the
    // result within 1.
    return (ease[0] + second * ease[1]) / (1 + second);
}

// The farther the other player's balls, the better a safe shot: nothing is left a table's length away.
double PocketAgent::Nearness(const ShotOutcome &shot, BallSet on) const {
    const double weight = IsSnooker(Match().TheGameType) ? 0.3 : 0.1;
    const double length = TableGeometry::Of(Match().TheGameType).Length;
    // Starting at the length keeps the result from going below 0. A ball a quarter of the length
    // away costs 0.75 of the weight. The cue ball has to be on the table here.
    double nearest = length;
    for (size_t i = 0; i < shot.Balls.size(); ++i)
        if (on[i] && shot.Balls[i])
            nearest = std::min(nearest, Engine::Length(*shot.Balls[i] - *shot.Balls[mCueBallIndex]));
    return weight * (1 - nearest / length);
}

} // namespace Ordova
