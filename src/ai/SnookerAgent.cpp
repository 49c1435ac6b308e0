#include "ai/SnookerAgent.h"
#include "match/SnookerFreeBall.h"
#include "match/V2VantikGameManager.h"
#include "match/rules/SnookerRules.h"
#include "table/SnookerSpots.h"
#include <algorithm>

namespace Ordova {
using BallType = OrdovaNetwork::SnookerBallType;

PocketAgent::Verdict SnookerAgent::Judge(ShotOutcome &shot) const {
    const auto &rules = dynamic_cast<const SnookerRules &>(*Match().GameRules);
    const auto ball = [this](int i) -> const V2SnookerBall & {
        return *Match().Balls[i]->Find<V2SnookerBall>();
    };
    const BallSet on = BallsOn();
    Verdict verdict;
    verdict.IsFoul = shot.FirstBall < 0 || !on[shot.FirstBall] || shot.IsCueBallLost || shot.IsBallLost;
    int points = 0;
    for (const int potted : shot.Pocketed) {
        const bool counts =
            on[potted] && !verdict.IsFoul && ball(potted).BallType == ball(shot.FirstBall).BallType;
        verdict.IsFoul |= !counts;
        points += rules.SelectedTarget ? int(rules.BallOnTypes.front()) : ball(potted).Point;
    }
    verdict.KeepsTurn = !verdict.IsFoul && points > 0;
    constexpr double plainPot = 0.5, aPoint = 0.15;
    verdict.Gain = verdict.KeepsTurn ? plainPot + aPoint * points : 0;

    // Colours come back, except in the end, when they go in their order.
    std::vector<SnookerSpots::Colour> colours;
    std::vector<int> numbers;
    std::vector<Engine::Vector3> lying;
    bool hasRed = false;
    for (size_t i = 1; i < shot.Balls.size(); ++i) {
        if (shot.Balls[i]) lying.push_back(*shot.Balls[i]);
        if (!ball(int(i)).ColoredBall) {
            hasRed |= shot.Balls[i].has_value();
            continue;
        }
        const bool down = std::ranges::count(shot.Pocketed, int(i)) > 0;
        colours.push_back({ball(int(i)).Point,
                           TableData::Of(Match().TheGameType).Balls.at(Match().Balls[i]->Name),
                           down && (ball(int(i)).CanRespot || verdict.IsFoul)});
        numbers.push_back(int(i));
    }
    const TableGeometry &table = TableGeometry::Of(Match().TheGameType);
    if (shot.Balls[0]) lying.push_back(*shot.Balls[0]);
    const auto places = SnookerSpots{table.BallRadius, table.Length / 2}.Assign(colours, lying);
    for (size_t i = 0; i < colours.size(); ++i)
        if (colours[i].IsDue) shot.Balls[numbers[i]] = places[i];

    const bool redPotted = verdict.KeepsTurn && rules.IsRedOn();
    int lowest = 0;
    for (const int i : numbers)
        if (shot.Balls[i] && (lowest == 0 || ball(i).Point < ball(lowest).Point)) lowest = i;
    for (size_t i = 1; i < shot.Balls.size(); ++i) {
        const bool colour = ball(int(i)).ColoredBall;
        const bool next = redPotted ? colour : hasRed ? !colour : int(i) == lowest;
        verdict.Next[i] = next && shot.Balls[i];
    }
    return verdict;
}

void SnookerAgent::BeginFreeBallTurn() {
    Match().SnookerFreeBall->StartAiFreeBallSelection();
    BeginTurn([this] { return SelectFreeBall(); });
}

// The one that is easiest to pot, else the first.
Engine::Routine SnookerAgent::SelectFreeBall() {
    co_await Pause(3);
    EndTurn();
    const auto &selectables = dynamic_cast<const SnookerRules &>(*Match().GameRules).FreeBallSelectables;
    V2SnookerBall *choice = selectables.empty() ? nullptr : selectables.front().Get();
    if (const auto targets = GetTargets(); !targets.empty())
        choice = Match().Balls[targets.front().Ball]->Find<V2SnookerBall>();
    if (choice) Match().SnookerFreeBall->TryToSelect(*choice);
}

} // namespace Ordova
