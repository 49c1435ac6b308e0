/*
 * Adds the rules of snooker to the search for a pot: what a tried shot is worth, which balls are
 * on after it, where to drop the cue ball in hand, how to break and which free ball to choose.
 * Judge takes the outcome of a trial, puts the colours back into it and works out the next balls
 * on from that corrected table. In hand, a whole pack leads to a break that is tried out first;
 * otherwise the general plan for a ball in hand is used.
 */
#include "ai/SnookerAgent.h"
#include "engine/math/Random.h"
#include "foundation/Extensions.h"
#include "match/SnookerFreeBall.h"
#include "match/V2SnookerReposition.h"
#include "match/V2VantikGameManager.h"
#include "table/SnookerSpots.h"
#include "table/TableGeometry.h"
#include <algorithm>

namespace Ordova {
using Engine::Random;
using Engine::Vector3;
constexpr double CostLimitOfColour = 85;

const SnookerRules &SnookerAgent::Rules() const {
    return *Match().SnookerJudge;
}
const V2SnookerBall &SnookerAgent::Ball(int number) const {
    return *Match().Balls[number]->Find<V2SnookerBall>();
}

PocketAgent::Verdict SnookerAgent::Judge(ShotOutcome &shot) const {
    const SnookerRules &rules = Rules();
    const BallSet on = BallsOn();
    Verdict verdict;
    verdict.IsFoul = HasFouled(shot);
    int points = 0;
    for (const int potted : shot.Pocketed) {
        // A foul sticks, whatever falls later. A potted ball has to be on and of the same type as
        // the ball met first, so a red that goes down with a colour is a foul.
        verdict.IsFoul =
            verdict.IsFoul || !on[potted] || Ball(potted).BallType != Ball(shot.FirstBall).BallType;
        // With a SelectedTarget, what falls counts as much as the first ball type that is on, not
        // its own points.
        points += rules.SelectedTarget ? int(rules.BallOnTypes.front()) : Ball(potted).Point;
    }
    verdict.KeepsTurn = !verdict.IsFoul && points > 0;
    constexpr double plainPot = 0.5, aPoint = 0.15;
    // One point gives 0.5 + 0.15 = 0.65, seven give 1.55: the pot itself matters more than a point
    // or two.
    verdict.Gain = verdict.IsFoul ? GainOfFoul : verdict.KeepsTurn ? plainPot + aPoint * points : 0;
    // This has to come before BallsOnAfter, which reads the places: a colour that returns to its
    // spot can be on for the next shot.
    ReturnColours(shot, verdict.IsFoul);
    verdict.Next = BallsOnAfter(shot.Balls, verdict.KeepsTurn && rules.IsRedOn());
    return verdict;
}

// To their spots, except in the end, when they go in their order.
void SnookerAgent::ReturnColours(ShotOutcome &shot, bool isFoul) const {
    std::vector<SnookerSpots::Colour> colours;
    std::vector<int> numbers;
    std::vector<Vector3> lying;
    for (size_t i = 0; i < shot.Balls.size(); ++i) {
        // The cue ball is added before it is skipped below, since it can cover a spot just as well
        // as the others.
        if (shot.Balls[i]) lying.push_back(*shot.Balls[i]);
        if (int(i) == mCueBallIndex || !Ball(int(i)).ColoredBall) continue;
        const bool isDown = shot.HasPocketed(int(i));
        // Colours that stay up are listed too, but not as due, so they keep their place. After a
        // foul even a colour that can no longer respot returns.
        colours.push_back({Ball(int(i)).Point,
                           TableData::Of(Match().TheGameType).Balls.at(Match().Balls[i]->Name),
                           isDown && (Ball(int(i)).CanRespot || isFoul)});
        numbers.push_back(int(i));
    }
    const TableGeometry &table = TableGeometry::Of(Match().TheGameType);
    const auto places = SnookerSpots{table.BallRadius, table.Length / 2}.Assign(colours, lying);
    for (size_t i = 0; i < colours.size(); ++i)
        if (colours[i].IsDue) shot.Balls[numbers[i]] = places[i];
}

// A colour after a red; else the reds, and when there are none the lowest colour.
BallSet SnookerAgent::BallsOnAfter(const BallPlaces &balls, bool redPotted) const {
    BallSet reds, colours, lowest;
    int least = 0;
    for (size_t i = 1; i < balls.size(); ++i) {
        if (!balls[i]) continue;
        (Ball(int(i)).ColoredBall ? colours : reds).set(i);
        // The loop starts at 1, so 0 can stand for no colour found yet.
        if (colours[i] && (least == 0 || Ball(int(i)).Point < Ball(least).Point)) least = int(i);
    }
    if (least > 0) lowest.set(least);
    return redPotted ? colours : reds.any() ? reds : lowest;
}

// ---- Looking for a shot ----

PocketAgent::Preference SnookerAgent::GetPreference() const {
    Preference preference = PocketAgent::GetPreference();
    if (!Rules().IsAnyColourOn()) return preference;
    preference.MostCost = CostLimitOfColour;
    // The sort is stable: balls of equal value stay in the order that the general preference gave
    // them.
    std::ranges::stable_sort(preference.Balls, std::greater(), [this](int ball) { return Ball(ball).Point; });
    return preference;
}

// From the D a pot is seldom straight: the cue ball goes onto a line from the ball to the D's straight side.
std::optional<Vector3> SnookerAgent::GetDropPlace(const BallPlaces &balls, int ball, Vector3 back) const {
    constexpr double anywhere = 1000; // units: no place is too far away
    constexpr int lines = 9;
    const PlacingArea &area = Match().SnookerRep->Area();
    const Vector3 place = *balls[ball];
    if (area.Is() != PlacingArea::Kind::D) return GetPlaceBehind(balls, place, back, anywhere);
    // The nine ends run from one edge of the D to the other, the fifth (i = 4) being the middle.
    // The first line with room for the cue ball is taken, not the best one.
    for (int i = 0; i < lines; ++i) {
        Vector3 end = area.Start();
        end.z = Engine::Lerp(area.Around().Max.y, area.Around().Min.y, i / (lines - 1.));
        const Vector3 way = Engine::Normalized(TransformExtensions::Get2DPosition(end - place));
        if (const auto drop = GetPlaceBehind(balls, place, way, anywhere)) return drop;
    }
    return {};
}

Engine::RoutineOf<PocketAgent::Plan> SnookerAgent::PlanInHand() {
    if (!IsPackWhole()) {
        const Plan plan = co_await PocketAgent::PlanInHand();
        co_return plan;
    }
    constexpr int breaks = 10; // that are tried
    const double side = Random::Range(0, 2) * 2 - 1;
    // The side stays the same, but GetBreak draws a new distance from the red each time, so a
    // failed break is followed by a slightly different one.
    for (int i = 0; i < breaks; ++i) {
        const std::optional<Plan> plan = GetBreak(side);
        if (!plan) break;
        // Set before the trial, because Balls and CueBallPlace then answer with the planned place
        // instead of where the cue ball lies now.
        mPlannedPlace = plan->Place;
        const bool comesTrue = co_await ComesTrue(*plan->Shot);
        if (comesTrue) co_return *plan;
    }
    co_return Plan{};
}

bool SnookerAgent::IsPackWhole() const {
    constexpr double settled = 0.01; // units that a ball may have moved meanwhile
    const auto &spots = TableData::Of(Match().TheGameType).Balls;
    const BallPlaces balls = Balls();
    // Only the reds are compared with their spots; one that is gone or has moved by more than the
    // tolerance means that the break is over.
    for (size_t i = 1; i < balls.size(); ++i)
        if (!Ball(int(i)).ColoredBall &&
            (!balls[i] || Engine::Length(*balls[i] - spots.at(Match().Balls[i]->Name)) > settled))
            return false;
    return true;
}

// Thinly off the outermost red of one side, from as far on that side as the D allows.
std::optional<PocketAgent::Plan> SnookerAgent::GetBreak(double side) const {
    constexpr double beside = 1, anywhere = 1000, leastThin = 0.1, mostThin = 0.2; // units
    constexpr int step = 3;                                                        // degrees
    const BallPlaces balls = Balls();
    Vector3 red{0};
    for (size_t i = 1; i < balls.size(); ++i)
        if (balls[i] && !Ball(int(i)).ColoredBall && side * balls[i]->z > side * red.z) red = *balls[i];
    const Vector3 across{0, 0, side};
    AgentShotStats shot;
    shot.CueTarget = red + across * (TableGeometry::Of(Match().TheGameType).BallRadius +
                                     Random::Range(leastThin, mostThin));
    // AiLevelTweak turns the line from DegreePos to CueTarget. With both in one point that line
    // has no length, so no miss can move the target.
    shot.DegreePos = shot.CueTarget; // nobody misses that
    shot.Power = (AgentStats.PowerInterval[1] - 1) / VantikAgentStats::PowerSteps;
    // Starts straight out to the side of the red and swings half a circle in steps of 3 degrees,
    // 61 directions at most. The first place that is free wins, which keeps the cue ball as far to
    // that side as possible.
    for (int turn = 0; turn <= 180; turn += step) {
        const Vector3 back = TransformExtensions::RotateYDegree(across, -side * turn); // by way of the D
        if (const auto place = GetPlaceBehind(balls, red + across * beside, back, anywhere))
            return Plan{*place, shot};
    }
    return {};
}

// ---- A free ball ----

void SnookerAgent::BeginFreeBallTurn() {
    Match().SnookerFreeBall->StartAiFreeBallSelection();
    // Handed over as a function, not as a running routine, so that the choice can be started
    // afresh when the clock warns.
    BeginTurn([this] { return SelectFreeBall(); });
}

// The one that it would like to pot, else the first.
Engine::Routine SnookerAgent::SelectFreeBall() {
    constexpr double seconds = 1.5; // else nobody could read that it chooses
    co_await (PosesAsPerson() ? DelayAi(7) : Engine::Seconds(seconds));
    EndTurn();
    const auto &selectables = Rules().FreeBallSelectables;
    // With nothing selectable and no target the choice stays null, and nothing is selected.
    V2SnookerBall *choice = selectables.empty() ? nullptr : selectables.front().Get();
    if (const auto targets = GetTargets(); !targets.empty())
        choice = Match().Balls[targets.front().Ball]->Find<V2SnookerBall>();
    if (choice) Match().SnookerFreeBall->TryToSelect(*choice);
}

} // namespace Ordova
