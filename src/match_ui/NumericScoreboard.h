#pragma once
#include "match_ui/Scoreboard.h"
#include "protocol/live/WireTypes.h"
#include "views/Carom.h"
#include "views/Snooker.h"
#include <array>
#include <vector>

namespace Ordova {
inline namespace UI {
class SnookerRules;

// A board that counts points, and those of the running break beside them.
class NumericScoreboard : public Scoreboard {
public:
    void UpdateScore(int left, int right, int leftStreak, int rightStreak, bool leftPlayerTurn);

protected:
    template <class View>
    void TakeHalves(const View &view) {
        Scoreboard::TakeHalves(view);
        mPoints = {view.PointsMe, view.PointsRival};
        mRuns = {view.RunMe, view.RunRival};
    }

private:
    std::array<Engine::Ref<Engine::Text>, 2> mPoints, mRuns;
};

// In the middle what is on, and how many points are left on the table; below each name what was potted.
class SnookerScoreboard : public NumericScoreboard {
public:
    using BallType = OrdovaNetwork::SnookerBallType;
    Views::Snooker View;

    void Init(IngameUIManager &interface) override;
    void AddBallToSnookerScoreboard(bool thisPlayer, BallType ball);
    void OnFrame() override;

private:
    struct Tally { // of one player's pots of one colour
        Engine::Ref<Engine::Widget> Entry;
        Engine::Ref<Engine::Text> Label;
        int Count = 0;
    };
    void ShowBallsOn(const std::vector<BallType> &ballsOn); // several: any of them
    int PointsLeft(const SnookerRules &judge) const;

    std::array<Tally, 7> mTallies[2]; // from red to black; this player's, the other's
    std::vector<BallType> mBallsOn;
};

// In the middle the score that wins; below each name the average of an inning.
class CaromScoreboard : public NumericScoreboard {
public:
    Views::Carom View;

    void Init(IngameUIManager &interface) override;
    void UpdateAverageScore(double left, double right);

private:
    std::array<Engine::Ref<Engine::Text>, 2> mAverages;
};

} // namespace UI
} // namespace Ordova
