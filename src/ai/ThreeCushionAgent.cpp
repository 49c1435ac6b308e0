#include "ai/ThreeCushionAgent.h"
#include "match/V2VantikGameManager.h"
#include "match/rules/CaromRules.h"
#include "table/TableGeometry.h"

namespace Ordova {
using Engine::Vector3;
constexpr int Directions = 1440;
constexpr double FullestContact = 35, ThinnestContact = 50; // degrees; others are too uncertain
constexpr double CostOfSpin = 10; // for each whole spin point; a cushion saved costs 1

std::span<const PocketlessAgent::Stroke> ThreeCushionAgent::Strokes() const {
    static constexpr double aside = 0.4;
    static const Stroke strokes[] = {
        {18}, {22}, {22, {-aside, 0}}, {22, {aside, 0}}, {18, {aside, 0}}, {18, {-aside, 0}}};
    return strokes;
}

bool ThreeCushionAgent::Scores(const ShotOutcome &shot) const {
    return shot.SecondBall >= 0 && shot.Cushions >= CaromRules::CushionsNeeded;
}

// What costs nothing is tried as it is found, the rest in the end, the cheapest first.
Engine::RoutineOf<bool> ThreeCushionAgent::CategorizePosition() {
    const CueBallTracer::Limits limits{FullestContact, ThinnestContact, CaromRules::CushionsNeeded};
    std::vector<ShotCandidate> candidates;
    for (const Stroke &stroke : Strokes())
        for (int i = 0; i < Directions; ++i) {
            if (i % TracesAtOnce == 0) co_await HasWorked(TracesAtOnce * WorkOfTrace);
            const double angle = 2 * Engine::Pi * i / Directions;
            AgentShotStats shot;
            shot.CueTarget = CueBallPlace() + Vector3(std::cos(angle), 0, std::sin(angle));
            shot.Power = PowerOf(stroke.Steps);
            shot.Spin = stroke.Spin;
            const CueBallTracer::Path path = Trace(shot, limits);
            if (path.SecondBall < 0 || path.Cushions < CaromRules::CushionsNeeded) continue;
            shot.CueTarget = path.FirstEnd;
            shot.IsToScore = true;
            SetMiss(shot, path.FirstBall);
            const double cost =
                CaromRules::CushionsNeeded - path.CushionsBefore + CostOfSpin * glm::length(stroke.Spin);
            if (cost > 0) {
                candidates.push_back({shot, cost});
                continue;
            }
            const bool found = co_await TakeIfTrue(shot);
            if (found) co_return true;
        }
    const bool found = co_await TakeIfTrue(candidates);
    co_return found;
}

// By the side of the first contact, whatever it is: the farther away that is, the smaller the angle.
void ThreeCushionAgent::SetMiss(AgentShotStats &shot, int) const {
    const Vector3 way = shot.CueTarget - CueBallPlace();
    shot.DegreePos =
        shot.CueTarget - Engine::Normalized(way) * TableGeometry::Of(Match().TheGameType).BallRadius;
    shot.MissDistance = Engine::Length(way);
}

} // namespace Ordova
