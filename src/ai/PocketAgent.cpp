#include "ai/PocketAgent.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "foundation/Extensions.h"
#include "match/V2VantikGameManager.h"
#include "table/TableGeometry.h"
#include <algorithm>
#include <limits>

namespace Ordova {
using Engine::Random;
using Engine::Vector3;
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
    if (Match().GameRules->IsBreakShot()) {
        Found(GetBreakShot());
        co_return;
    }
    if (HasPlan()) {
        const bool comesTrue = co_await ComesTrue(*mPlan.Shot);
        if (comesTrue) co_return Found(*mPlan.Shot);
    }
    const std::vector<AgentTargetData> targets = GetTargets();
    for (const AgentTargetData &target : targets) {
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

// The easy ones as they are found, then the others, the easiest first.
std::vector<AgentTargetData> PocketAgent::GetTargets(const PocketSearch::CueBallFor &from) const {
    const auto [order, mostCost] = GetPreference();
    const BallPlaces balls = Balls();
    std::vector<AgentTargetData> targets;
    for (const int ball : order) {
        const auto found = mSearch->GetTargets(balls, ball, from);
        targets.insert(targets.end(), found.begin(), found.end());
    }
    const auto isEasy = [most = mostCost](const AgentTargetData &target) { return target.Cost < most; };
    std::ranges::stable_sort(std::ranges::stable_partition(targets, isEasy), {}, &AgentTargetData::Cost);
    return targets;
}
std::vector<AgentTargetData> PocketAgent::GetTargets() const {
    return GetTargets([place = CueBallPlace()](const BallPlaces &, int, Vector3) { return place; });
}

Engine::RoutineOf<bool> PocketAgent::ComesTrue(AgentShotStats shot) {
    ShotOutcome outcome = co_await Try(shot, ShotTrial::End::Rest, ShotTrial::Care::Exact);
    const Verdict verdict = Judge(outcome);
    const bool scores = verdict.KeepsTurn && outcome.HasPocketed(shot.TargetBall);
    co_return !verdict.IsFoul && (scores || !shot.IsToScore);
}

// ---- The stroke ----

Engine::Wait PocketAgent::DelayAi(double delays) const {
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
    if (shot.Spin != Engine::Vector2(0)) {
        PoseCue(yaw, 0, shot.Spin);
        co_await DelayAi(1.5);
    }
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
    if (!PosesAsPerson() || !shot.IsToScore || shot.MissDistance <= easy) return movements;
    const int count = Random::Range(Random::Range(0, 3) == 0 ? 1 : 2, 5);
    const double distance = Engine::Length(shot.CueTarget - CueBallPlace());
    double side = Random::Range(0, 2) * 2 - 1;
    while (int(movements.size()) < count) { // from the last one back: every other one is exact
        const bool isExact = movements.size() % 2 == 0;
        const double aside = isExact ? 0 : std::atan2(Random::Range(least, most), distance);
        movements.insert(movements.begin(), yaw + side * aside * Engine::RadiansToDegrees);
        if (!isExact) side = -side;
    }
    return movements;
}

// ---- If no pot comes true ----

Engine::Routine PocketAgent::TryOutIdeas() {
    mBestValue = std::numeric_limits<double>::lowest();
    const std::vector<Idea> pots = co_await FindPots(MostTargets);
    co_await ChooseAmong(pots);
    constexpr double goodEnough = -0.2; // people rather try a pot than play safe
    if (mBestValue >= goodEnough) co_return;
    const std::vector<Idea> safeShots = co_await FindSafeShots();
    co_await ChooseAmong(safeShots);
}

// The best ones are tried again, exactly and with misses as this level makes them.
Engine::Routine PocketAgent::ChooseAmong(std::vector<Idea> ideas) {
    std::ranges::stable_sort(ideas, std::greater(), &Idea::Value);
    ideas.resize(std::min(ideas.size(), MostIdeas));
    for (const Idea &idea : ideas) {
        ShotOutcome exact = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Exact);
        const Verdict verdict = Judge(exact);
        if (verdict.IsFoul || (idea.Shot.IsToScore && !exact.HasPocketed(idea.Shot.TargetBall))) continue;
        double value = Worth(verdict, exact);
        for (const int side : Sides) {
            const double miss = side * MissOf(idea.Shot);
            ShotOutcome missed = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Quick, miss);
            const Verdict ofMissed = Judge(missed);
            const double worth = Worth(ofMissed, missed);
            value += verdict.KeepsTurn ? worth : std::min(worth, 0.); // nobody counts on luck
        }
        value /= 1 + std::size(Sides);
        if (value <= mBestValue) continue;
        mBestValue = value;
        Found(idea.Shot);
    }
}

double PocketAgent::Worth(const Verdict &verdict, const ShotOutcome &shot) const {
    if (verdict.IsFoul) return verdict.Gain;
    const double next = Ease(shot.Balls, verdict.Next);
    return verdict.Gain + (verdict.KeepsTurn ? NextWeight * next : -next - Nearness(shot, verdict.Next));
}

Engine::RoutineOf<std::vector<PocketAgent::Idea>> PocketAgent::FindPots(size_t mostTargets) {
    // A miss costs what the other player makes of it: one of the same level, who often has an ordinary pot.
    constexpr double often = 0.6;
    AgentTargetData ordinary;
    ordinary.BallToPocket = 12; // units
    ordinary.Tolerance = 3;     // degrees
    const double missCost = often * Chance(ordinary);

    std::vector<Idea> ideas;
    std::vector<AgentTargetData> targets = mSight->GetTargets(Balls(), CueBallPlace(), BallsOn());
    targets.resize(std::min(targets.size(), mostTargets));
    for (const AgentTargetData &target : targets) {
        const double chance = Chance(target);
        for (const double share : PowerShares)
            for (const Engine::Vector2 &spin : Spins) {
                Idea idea{ShotAt(target)};
                idea.Shot.Power = std::min(idea.Shot.Power * share, MaxPower());
                idea.Shot.Spin = spin;
                ShotOutcome outcome = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Quick);
                const Verdict verdict = Judge(outcome);
                if (!verdict.KeepsTurn || !outcome.HasPocketed(target.Ball)) continue;
                idea.Value = chance * (verdict.Gain + NextWeight * Ease(outcome.Balls, verdict.Next)) -
                             (1 - chance) * missCost;
                ideas.push_back(idea);
            }
    }
    co_return ideas;
}

// Any shots that meet a ball on, without a foul, and leave the other player little.
Engine::RoutineOf<std::vector<PocketAgent::Idea>> PocketAgent::FindSafeShots() {
    constexpr double powers[] = {0.2, 0.32, 0.45, 0.6}; // of the cue's full power
    std::vector<Idea> ideas;
    const std::vector<AgentShotStats> ways = GetSafeWays();
    for (const AgentShotStats &way : ways)
        for (const double power : powers) {
            Idea idea{way};
            idea.Shot.Power = power;
            ShotOutcome outcome = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Quick);
            const Verdict verdict = Judge(outcome);
            if (verdict.IsFoul) continue;
            idea.Value = Worth(verdict, outcome);
            ideas.push_back(idea);
        }
    co_return ideas;
}

// Straight at a ball on, as thick or thin as it comes; if there is no such way, off a cushion.
std::vector<AgentShotStats> PocketAgent::GetSafeWays() const {
    constexpr double step = 0.125, cushionStep = 3; // degrees
    constexpr double cushionAim = 20;               // units: a point on the way there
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
            shot.DegreePos = shot.CueTarget - way; // a miss moves the point at the cushion by a little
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
    shot.TargetBall = target.Ball;
    shot.CueTarget = target.TargetPos;
    shot.DegreePos = *Balls()[target.Ball];
    shot.MissDistance = target.BallToPocket;
    shot.Power = GetNormalShotPower(Engine::Length(target.TargetPos - CueBallPlace()) + target.BallToPocket);
    return shot;
}

AgentShotStats PocketAgent::SpunShotAt(const AgentTargetData &target) const {
    AgentShotStats shot = ShotAt(target);
    if (target.FollowsIntoPocket || Random::Value() <= SpinChance) shot.Spin.y = Draw;
    return shot;
}

AgentShotStats PocketAgent::GetPlainShot() const {
    constexpr double safePower = 0.32; // of the cue's full power
    if (HasPlan()) return *mPlan.Shot;
    if (const auto targets = GetTargets(); !targets.empty()) return SpunShotAt(targets.front());
    const std::vector<AgentShotStats> ways = GetSafeWays();
    if (ways.empty()) return GetFullContact();
    AgentShotStats shot = ways[ways.size() / 2];
    shot.Power = safePower;
    return shot;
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
    const int steps = 2 * Random::Range(AgentStats.PowerInterval[0], AgentStats.PowerInterval[1] + 1);
    shot.Power = std::min(steps / VantikAgentStats::PowerSteps, MaxPower());
    return shot;
}

// ---- How good it is ----

bool PocketAgent::HasFouled(const ShotOutcome &shot) const {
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
    const double steps =
        AgentStats.PowerInterval[1] - 1 - (longest - std::min(distance, longest)) / unitsAStep;
    return std::clamp(steps / VantikAgentStats::PowerSteps, 0., MaxPower());
}

double PocketAgent::Chance(const AgentTargetData &target, double leastMiss) const {
    const double miss = std::max(Level.MissAt(target.BallToPocket), leastMiss);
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

// The farther the other player's balls, the better a safe shot: nothing is left a table's length away.
double PocketAgent::Nearness(const ShotOutcome &shot, BallSet on) const {
    const double weight = IsSnooker(Match().TheGameType) ? 0.3 : 0.1;
    const double length = TableGeometry::Of(Match().TheGameType).Length;
    double nearest = length;
    for (size_t i = 0; i < shot.Balls.size(); ++i)
        if (on[i] && shot.Balls[i])
            nearest = std::min(nearest, Engine::Length(*shot.Balls[i] - *shot.Balls[mCueBallIndex]));
    return weight * (1 - nearest / length);
}

} // namespace Ordova
