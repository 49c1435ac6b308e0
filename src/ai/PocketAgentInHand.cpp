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

// The cue ball in hand.
namespace Ordova {
using Engine::Random;
using Engine::Vector3;
constexpr double CueDistance = 5;    // units behind a ball, where the cue ball is placed for it
constexpr size_t MostPlaces = 12;    // for the cue ball that are tried out
constexpr double CostWeight = 0.008; // whoever has the choice takes an easy one
constexpr double FastMarker = 30, SlowMarker = 3, MarkerHaste = 5; // units a second, for each unit left

BallInHand &PocketAgent::Placement() const {
    if (Match().EightballRep) return *Match().EightballRep;
    return *Match().SnookerRep;
}

void PocketAgent::BeginRepositionTurn() {
    BeginTurn([this] { return PlaceCueBall(); });
}

Engine::Routine PocketAgent::PlaceCueBall() {
    co_await DelayAi(0.5);
    co_await Engine::Until([this] { return Match().AreBallsResting && Match().CheckBallsResting(); });
    mPlan = {};
    if (!mIsLate) {
        co_await Engine::Seconds(GetTurnStartDelay());
        mPlan = co_await PlanInHand();
    }
    if (!mPlan.Shot) mPlan = co_await ChoosePlace();
    mPlannedPlace.reset();
    const Vector3 place = mPlan.Place;
    BallInHand &hand = Placement();
    while (!mIsLate && hand.MarkerPosition() != place) {
        const double left = Engine::Length(place - hand.MarkerPosition());
        const double speed = std::clamp(MarkerHaste * left, SlowMarker, FastMarker);
        hand.SetMarkerPosition(
            Engine::MoveTowards(hand.MarkerPosition(), place, speed * World().FrameTime()));
        co_await Engine::NextFrame();
    }
    co_await DelayAi(0.5);
    EndTurn();
    if (IsMyTurn()) Match().ApplyEndReposition(place);
}

bool PocketAgent::HasPlan() const {
    constexpr double settled = 0.001; // units by which a ball that is put down may move
    return mPlan.Shot &&
           Engine::Length(TransformExtensions::Get2DPosition(mPlan.Place - CueBallPlace())) < settled;
}

std::vector<AgentTargetData> PocketAgent::GetTargetsInHand() const {
    std::vector<AgentTargetData> targets = GetTargets(
        [this](const BallPlaces &balls, int ball, Vector3 back) { return GetDropPlace(balls, ball, back); });
    std::erase_if(targets, [this](const auto &target) { return !Placement().IsFree(target.DropPos); });
    return targets;
}

// The first pot that comes true from a place that is found for it.
Engine::RoutineOf<PocketAgent::Plan> PocketAgent::PlanInHand() {
    if (Match().GameRules->IsBreakShot()) co_return Plan{};
    const std::vector<AgentTargetData> targets = GetTargetsInHand();
    for (const AgentTargetData &target : targets) {
        if (!target.IsPocketable) break;
        mPlannedPlace = target.DropPos;
        const AgentShotStats shot = SpunShotAt(target);
        const bool comesTrue = co_await ComesTrue(shot);
        if (comesTrue) co_return Plan{target.DropPos, shot};
    }
    co_return Plan{};
}

std::optional<Vector3> PocketAgent::GetDropPlace(const BallPlaces &balls, int ball, Vector3 back) const {
    constexpr double farthest = 10; // units: near enough to be sure
    return GetPlaceBehind(balls, *balls[ball], back, farthest);
}

// Somewhere on the part of the line that is free and inside the area.
std::optional<Vector3> PocketAgent::GetPlaceBehind(const BallPlaces &balls, Vector3 start, Vector3 back,
                                                   double farthest) const {
    constexpr double nearest = 1.5, leastFree = 3; // units
    const PlacingArea &area = Placement().Area();
    const auto [min, max] = area.Around();
    double from = 0, to = mSight->FirstContact(balls, start, back).Distance;
    const double free = to;
    const auto cut = [&](double place, double step, double least, double most) {
        if (step == 0) return;
        const double a = (least - place) / step, b = (most - place) / step;
        from = std::max(from, std::min(a, b));
        to = std::min(to, std::max(a, b));
    };
    cut(start.x, back.x, min.x, max.x);
    cut(start.z, back.z, min.y, max.y);
    if (from > to || free <= std::max(from, leastFree)) return {};
    const double distance = std::clamp(Random::Range(from, to), nearest, std::max(nearest, farthest));
    Vector3 place = start + back * distance;
    place.y = Placement().MarkerPosition().y;
    return distance < free && area.Holds(place) ? std::optional(place) : std::nullopt;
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

// The one with the best pot, else one from where he meets a ball on. At the break, the first.
Engine::RoutineOf<PocketAgent::Plan> PocketAgent::ChoosePlace() {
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
    if (choices.empty()) co_return Plan{Placement().MarkerPosition()};
    std::ranges::stable_sort(choices, {}, &Choice::Cost);
    Plan best{choices.front().Place};
    double most = -noPot;
    choices.resize(std::min(choices.size(), MostPlaces));
    for (const Choice &choice : choices) {
        if (mIsLate || choice.Cost == noPot) break;
        mPlannedPlace = choice.Place;
        const std::vector<Idea> pots = co_await FindPots(1);
        if (pots.empty()) continue;
        const Idea &pot = *std::ranges::max_element(pots, {}, &Idea::Value);
        const double value = pot.Value - CostWeight * choice.Cost;
        if (value <= most) continue;
        most = value;
        best = {choice.Place, pot.Shot};
    }
    if (best.Shot || Match().GameRules->IsBreakShot()) co_return best;
    const std::vector<AgentTargetData> targets = GetTargetsInHand();
    if (targets.empty()) co_return best;
    mPlannedPlace = targets.front().DropPos;
    co_return Plan{targets.front().DropPos, SpunShotAt(targets.front())};
}

} // namespace Ordova
