#include "ai/SnookerAgent.h"
#include "match/SnookerFreeBall.h"
#include "match/V2VantikGameManager.h"
#include "table/SnookerSpots.h"
#include <algorithm>

namespace Ordova {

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
        verdict.IsFoul =
            verdict.IsFoul || !on[potted] || Ball(potted).BallType != Ball(shot.FirstBall).BallType;
        points += rules.SelectedTarget ? int(rules.BallOnTypes.front()) : Ball(potted).Point;
    }
    verdict.KeepsTurn = !verdict.IsFoul && points > 0;
    constexpr double plainPot = 0.5, aPoint = 0.15;
    verdict.Gain = verdict.IsFoul ? GainOfFoul : verdict.KeepsTurn ? plainPot + aPoint * points : 0;
    ReturnColours(shot, verdict.IsFoul);
    verdict.Next = BallsOnAfter(shot.Balls, verdict.KeepsTurn && rules.IsRedOn());
    return verdict;
}

// To their spots, except in the end, when they go in their order.
void SnookerAgent::ReturnColours(ShotOutcome &shot, bool isFoul) const {
    std::vector<SnookerSpots::Colour> colours;
    std::vector<int> numbers;
    std::vector<Engine::Vector3> lying;
    for (size_t i = 0; i < shot.Balls.size(); ++i) {
        if (shot.Balls[i]) lying.push_back(*shot.Balls[i]);
        if (int(i) == mCueBallIndex || !Ball(int(i)).ColoredBall) continue;
        const bool isDown = shot.HasPocketed(int(i));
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
        if (colours[i] && (least == 0 || Ball(int(i)).Point < Ball(least).Point)) least = int(i);
    }
    if (least > 0) lowest.set(least);
    return redPotted ? colours : reds.any() ? reds : lowest;
}

void SnookerAgent::BeginFreeBallTurn() {
    Match().SnookerFreeBall->StartAiFreeBallSelection();
    BeginTurn([this] { return SelectFreeBall(); });
}

// The one that is easiest to pot, else the first.
Engine::Routine SnookerAgent::SelectFreeBall() {
    constexpr double look = 3; // pauses
    co_await Pause(look);
    EndTurn();
    const auto &selectables = Rules().FreeBallSelectables;
    V2SnookerBall *choice = selectables.empty() ? nullptr : selectables.front().Get();
    if (const auto targets = GetTargets(); !targets.empty())
        choice = Match().Balls[targets.front().Ball]->Find<V2SnookerBall>();
    if (choice) Match().SnookerFreeBall->TryToSelect(*choice);
}

} // namespace Ordova
