#pragma once
#include "table/DisciplineBall.h"

namespace Ordova {

// A red or a colour of snooker and six-red. Its object's name says which: "RedBall_1" and on, "YellowBall",
// "GreenBall", "BrownBall", "BlueBall", "PinkBall", "BlackBall".
class V2SnookerBall : public DisciplineBall {
public:
    int BallId = 0; // in the records of the rules; unique on the table
    OrdovaNetwork::SnookerBallType BallType = OrdovaNetwork::SnookerBallType::None;
    bool ColoredBall = false;
    int Point = 0;              // what it is worth
    bool CanRespot = false;     // comes back when it was potted
    bool RespotRequest = false; // waits to be put back until the balls rest

    virtual BallState SnookerBallState() const;
    virtual bool IsOnTable() const; // or on its way back there

    // Puts a colour back: on its own spot, else on the highest free one, else close to its own towards the
    // top cushion. Happens once the balls rest.
    virtual void RepositionBall();
    virtual void PracticeRepositionColored();
    virtual void Respot();            // called each time the balls come to rest
    Engine::Vector3 FreeSpot() const; // where it goes then
    std::string ToString() const;

    void FreeBallPoint(int point); // nominated: it shows the value of the ball on
    void FreeBallEnded();

    int Identify() override;
    std::string InfoText() const override { return std::to_string(mDisplayPoint); }

private:
    int mDisplayPoint = 0;
};

} // namespace Ordova
