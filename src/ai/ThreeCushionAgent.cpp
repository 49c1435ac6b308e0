#include "ai/ThreeCushionAgent.h"
#include "match/rules/CaromRules.h"

namespace Ordova {

std::span<const PocketlessAgent::Stroke> ThreeCushionAgent::Strokes() const {
    static constexpr double aside = 0.5;
    static const Stroke strokes[] = {
        {18}, {22}, {18, {aside, 0}}, {18, {-aside, 0}}, {22, {aside, 0}}, {22, {-aside, 0}}};
    return strokes;
}

bool ThreeCushionAgent::Scores(const ShotOutcome &shot) const {
    return shot.SecondBall >= 0 && shot.Cushions >= CaromRules::CushionsNeeded;
}

} // namespace Ordova
