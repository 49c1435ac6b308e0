#pragma once
#include "match_ui/Scoreboard.h"
#include "protocol/live/WireTypes.h"
#include "views/Eightball.h"
#include "views/Nineball.h"
#include <vector>

namespace Ordova {
inline namespace UI {
class ColorAnimationController;

// A board with a picture of each ball, whose place is empty while the ball is off the table.
class PoolScoreboard : public Scoreboard {
public:
    void OnFrame() override;

protected:
    void AddBalls(Engine::Widget &row, int first, int last, double size);
    bool IsOnTable(int number) const { return mOnTable >> number & 1; }

    std::vector<Engine::Ref<BallImage>> mBed; // in the order in which they were added

private:
    unsigned mOnTable = 0; // a bit for each number
};

// One row of all fifteen balls for both players; once the groups are known, each player's own balls and the
// 8, which is ringed when it is his to play.
class EightballScoreboard : public PoolScoreboard {
public:
    Views::Eightball View;

    void Init(IngameUIManager &interface) override;
    void InitBed(OrdovaNetwork::EightBallType ofThisPlayer);
    void OnFrame() override;

private:
    std::vector<Engine::Ref<BallImage>> mGroups[2]; // this player's, the other's; the 8 is the last
};

class NineballScoreboard : public PoolScoreboard {
public:
    Views::Nineball View;

    void Init(IngameUIManager &interface) override;
    void SetBallIndication(int ballNumber); // rings the ball to hit, with a pulse; 0: none
    void OnFrame() override;

private:
    Engine::Ref<ColorAnimationController> mPulse;
};

} // namespace UI
} // namespace Ordova
