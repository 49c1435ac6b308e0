#pragma once
#include "ai/PocketlessAgent.h"

namespace Ordova {

// Looks for a glance from one ball into the next, then for a way with at most one cushion in between. Where
// there is none, spin has to help.
class CaromAgent : public PocketlessAgent {
protected:
    Engine::RoutineOf<bool> CategorizePosition() override;
    std::span<const Stroke> Strokes() const override;
    bool Scores(const ShotOutcome &shot) const override { return shot.SecondBall >= 0; }
    double PositionValue(const BallPlaces &balls) const override; // both object balls close together
    void SetMiss(AgentShotStats &shot, int firstBall) const override;
    std::vector<AgentNoiseMove> GenerateNoiseMovement() const override;
    double GetActionTime() const override;

private:
    struct BackupAgentShot { // the nearest of those that pass the second ball
        double AngleDifference = 360;
        AgentShotStats Shot;
        int First = 0, Second = 0;
        Engine::Vector3 ReflectionDirection{0}, ReflectionPoint{0}; // of its last piece of way
    };
    Engine::RoutineOf<bool> SimpleTriangleScan(int first, int second);
    Engine::RoutineOf<bool> ReflectionShotScan(int first, int second);
    AgentShotStats GetContact(int first, double contact, double power) const; // degrees from the full one
    AgentShotStats GetSpinShot(int first, int second) const;
    AgentShotStats GetSnakeShot() const;
    double CueRotationSign(int first, int second) const; // the side on which the second ball lies: 1 or -1

    CaromTableState mTableState = CaromTableState::SimpleTriangle;
    BackupAgentShot mBackup;
};

} // namespace Ordova
