#pragma once
#include "ai/PocketSight.h"
#include "ai/VantikAgent.h"

namespace Ordova {
class BallInHand;

// The computer's player of the disciplines with pockets. It tries the easiest pots out with several powers
// and spins, and takes the one that is likely to drop and leaves a good next one. Without a good pot it plays
// safe.
class PocketAgent : public VantikAgent {
public:
    void Initialize(const VantikAgentStats &stats, V2VantikPlayer &player) override;
    void BeginRepositionTurn() override;

protected:
    // What the judge would make of a shot.
    struct Verdict {
        bool IsFoul = false;
        bool KeepsTurn = false;
        double Gain = 0; // an ordinary pot is worth 1
        BallSet Next;    // the balls on for whoever plays next
    };
    // Colours that come back are put into the outcome's balls.
    virtual Verdict Judge(ShotOutcome &shot) const = 0;
    bool IsPoolFoul(const ShotOutcome &shot) const;
    std::vector<AgentTargetData> GetTargets() const; // the easiest first

    Engine::Routine GenerateShot() override;
    AgentShotStats GetPlainShot() const override;

private:
    struct Idea {
        AgentShotStats Shot;
        int Ball = -1; // to be potted; -1: none
        double Value = 0;
    };
    Engine::Routine GeneratePot();
    Engine::Routine GenerateSafeShot();
    std::vector<AgentShotStats> GetSafeWays() const; // without power
    AgentShotStats GetFullContact() const;
    AgentShotStats GetBreakShot() const;
    AgentShotStats ShotAt(const AgentTargetData &target) const;
    double GetNormalShotPower(double distance) const;
    double Chance(const AgentTargetData &target, double leastMiss = 0) const;
    double Ease(const BallPlaces &balls, BallSet on) const; // of the next pot, 0 to 1
    double Nearness(const ShotOutcome &shot, BallSet on) const;

    Engine::Routine PlaceCueBall();
    Engine::Vector3 ChoosePlace() const;
    BallInHand &Placement() const;

    std::unique_ptr<PocketSight> mSight;
    double mBestValue = 0; // of this turn's ideas so far
};

} // namespace Ordova
