#pragma once
#include "table/DisciplineBall.h"
#include <functional>

namespace Ordova {

// A numbered ball of eight-ball and nine-ball. Its object is named "Ball_1" to "Ball_15".
class V2PoolBall : public DisciplineBall {
public:
    int BallNumber = 0;
    OrdovaNetwork::EightBallType BallType = OrdovaNetwork::EightBallType::None;

    static int NumberOf(const std::string &ballName);
    static OrdovaNetwork::EightBallType DetermineBallType(int ballNumber);

    BallState PoolBallState() const;
    // Nine-ball: puts the ball back on its spot, or near it where there is room, once the balls rest.
    virtual void RepositionBall();
    virtual void Respot(); // called each time the balls come to rest
    static Engine::Vector3 FreePlaceNear(Engine::Vector3 spot,
                                         const std::function<bool(Engine::Vector3)> &isFree);
    std::string ToString() const;

    int Identify() override;
    std::string InfoText() const override; // its number, in nine-ball
    void OnCreate() override;

private:
    void OnContact(const Engine::Contact &contact);

    bool mResetRequest = false;
    Engine::Vector3 mResetLocation{0};
};

} // namespace Ordova
