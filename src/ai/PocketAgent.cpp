#include "ai/PocketAgent.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "foundation/Extensions.h"
#include "match/V2EightballReposition.h"
#include "match/V2SnookerReposition.h"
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
constexpr double CueDistance = 5;    // units behind a ball, where the cue ball is placed for it
constexpr size_t MostPlaces = 12;    // for the cue ball that are tried out
constexpr double CostWeight = 0.008; // whoever has the choice takes an easy one
constexpr double FastMarker = 30, SlowMarker = 3, MarkerHaste = 5; // units a second, for each unit left
constexpr double NextWeight = 0.9;                                 // of the next pot, against this one
constexpr double HardPot = 120; // cost of one that it thinks about as long as about any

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
        if (verdict.IsFoul || (idea.Ball >= 0 && !exact.HasPocketed(idea.Ball))) continue;
        double value = Worth(verdict, exact);
        for (const double share : LikelyMisses) {
            const double miss = share * MissAngle(idea.Shot.MissDistance);
            ShotOutcome missed = co_await Try(idea.Shot, ShotTrial::End::Rest, ShotTrial::Care::Quick, miss);
            const Verdict ofMissed = Judge(missed);
            const double worth = Worth(ofMissed, missed);
            value += verdict.KeepsTurn ? worth : std::min(worth, 0.); // nobody counts on luck
        }
        value /= 1 + std::size(LikelyMisses);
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
    std::vector<AgentTargetData> targets = GetTargets();
    targets.resize(std::min(targets.size(), mostTargets));
    for (const AgentTargetData &target : targets) {
        const double chance = Chance(target);
        for (const double share : PowerShares)
            for (const Engine::Vector2 &spin : Spins) {
                Idea idea{ShotAt(target), target.Ball};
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
    shot.Ease = 1 - Engine::Clamp01(target.Cost / HardPot);
    shot.CueTarget = target.TargetPos;
    shot.DegreePos = *Balls()[target.Ball];
    shot.MissDistance = target.BallToPocket;
    shot.Power = GetNormalShotPower(Engine::Length(target.TargetPos - CueBallPlace()) + target.BallToPocket);
    return shot;
}

AgentShotStats PocketAgent::GetPlainShot() const {
    constexpr double safePower = 0.32; // of the cue's full power
    if (const auto targets = GetTargets(); !targets.empty()) return ShotAt(targets.front());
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
    shot.Ease = 0;
    return shot;
}

AgentShotStats PocketAgent::GetBreakShot() const {
    AgentShotStats shot = GetFullContact();
    const int steps = 2 * Random::Range(AgentStats.PowerInterval[0], AgentStats.PowerInterval[1] + 1);
    shot.Power = std::min(steps / VantikAgentStats::PowerSteps, MaxPower());
    return shot;
}

// ---- How good it is ----

std::vector<AgentTargetData> PocketAgent::GetTargets() const {
    return mSight->GetTargets(Balls(), CueBallPlace(), BallsOn());
}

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
    const Vector3 place = co_await ChoosePlace();
    BallInHand &hand = Placement();
    while (!mIsLate && hand.MarkerPosition() != place) {
        const double left = Engine::Length(place - hand.MarkerPosition());
        const double speed = std::clamp(MarkerHaste * left, SlowMarker, FastMarker);
        hand.SetMarkerPosition(
            Engine::MoveTowards(hand.MarkerPosition(), place, speed * World().FrameTime()));
        co_await Engine::NextFrame();
    }
    co_await Pause(0.5);
    EndTurn();
    if (IsMyTurn()) Match().ApplyEndReposition(place);
}

// All free ones that are worth a thought: one from which to strike the pack on either side, a grid over the
// area, and some behind every ball that can be potted.
std::vector<Vector3> PocketAgent::GetPlaces() const {
    const BallInHand &hand = Placement();
    const auto [min, max] = hand.Area().Around();
    const BallPlaces balls = Balls();
    const double side = Random::Range(0, 2) * 2 - 1;
    std::vector<Vector3> places{{hand.MarkerPosition().x, 0, side * max.y * Random::Range(0.5, 0.7)}};
    constexpr int rows = 5, columns = 9;
    for (int i = 0; i < rows; ++i)
        for (int j = 0; j < columns; ++j)
            places.push_back({Engine::Lerp(min.x, max.x, i / (rows - 1.)), 0,
                              Engine::Lerp(min.y, max.y, j / (columns - 1.))});
    for (const AgentTargetData &target : mSight->GetTargetsInHand(balls, BallsOn())) {
        const Vector3 back = Engine::Normalized(target.TargetPos - *balls[target.Ball]) * CueDistance;
        for (const double cut : {10, -10, 30, -30}) // degrees: the cue ball can go on from there
            places.push_back(target.TargetPos + TransformExtensions::RotateYDegree(back, cut));
    }
    const double height = hand.MarkerPosition().y;
    std::erase_if(places, [&](Vector3 &place) {
        place.y = height;
        Vector3 confined = place;
        return !hand.Area().Confine(confined) || confined != place || !hand.IsFree(place);
    });
    return places;
}

// The one with the best pot. If there is none, or at the break, the first.
Engine::RoutineOf<Vector3> PocketAgent::ChoosePlace() {
    constexpr double noPot = std::numeric_limits<double>::infinity();
    struct Choice {
        Vector3 Place;
        double Cost; // of the easiest pot from there
    };
    std::vector<Choice> choices;
    for (const Vector3 &place : GetPlaces()) {
        const auto targets = mSight->GetTargets(Balls(), place, BallsOn());
        const bool canPot = !targets.empty() && !Match().GameRules->IsBreakShot();
        choices.push_back({place, canPot ? targets.front().Cost : noPot});
    }
    if (choices.empty()) co_return Placement().MarkerPosition();
    std::ranges::stable_sort(choices, {}, &Choice::Cost);
    Vector3 best = choices.front().Place;
    double most = -noPot;
    choices.resize(std::min(choices.size(), MostPlaces));
    for (const Choice &choice : choices) {
        if (mIsLate || choice.Cost == noPot) break;
        mPlannedPlace = choice.Place;
        const std::vector<Idea> pots = co_await FindPots(1);
        if (pots.empty()) continue;
        const double value =
            std::ranges::max_element(pots, {}, &Idea::Value)->Value - CostWeight * choice.Cost;
        if (value <= most) continue;
        most = value;
        best = choice.Place;
    }
    mPlannedPlace.reset();
    co_return best;
}

} // namespace Ordova
