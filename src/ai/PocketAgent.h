#pragma once
#include "ai/PocketSight.h"
#include "ai/VantikAgent.h"

namespace Ordova {
class BallInHand;

// The computer's player of the disciplines with pockets. It tries the easiest pots out with several powers
// and spins, and the best of them also with misses as it makes them. What drops often, leaves a good next pot
// and does no harm if it fails is worth most. Without a good pot it looks for a safe shot in the same way.
// A cue ball in hand goes where the best pot is.
class PocketAgent : public VantikAgent {
public:
    void Initialize(const VantikAgentStats &stats, V2VantikPlayer &player) override;
    void BeginRepositionTurn() override;

protected:
    // What the judge would make of a shot.
    struct Verdict {
        bool IsFoul = false;
        bool KeepsTurn = false;
        double Gain = 0; // for him; an ordinary pot is worth 1
        BallSet Next;    // the balls on for whoever plays next
    };
    static constexpr double GainOfVictory = 3, GainOfFoul = -1, GainOfDefeat = -10;
    // Colours that come back are put into the outcome's balls.
    virtual Verdict Judge(ShotOutcome &shot) const = 0;
    bool HasFouled(const ShotOutcome &shot) const;   // in all disciplines with pockets
    bool IsPoolFoul(const ShotOutcome &shot) const;  // in pool a ball must reach a cushion, too
    std::vector<AgentTargetData> GetTargets() const; // the easiest first

    Engine::Routine GenerateShot() override;
    AgentShotStats GetPlainShot() const override;

private:
    struct Idea {
        AgentShotStats Shot;
        int Ball = -1;    // to be potted; -1: none
        double Value = 0; // what it brings him, less what it leaves the other player; in ordinary pots
    };
    Engine::Routine ChooseAmong(std::vector<Idea> ideas);
    double Worth(const Verdict &verdict, const ShotOutcome &shot) const;
    Engine::RoutineOf<std::vector<Idea>> FindPots(size_t mostTargets);
    Engine::RoutineOf<std::vector<Idea>> FindSafeShots();
    std::vector<AgentShotStats> GetSafeWays() const; // without power
    AgentShotStats GetFullContact() const;
    AgentShotStats GetBreakShot() const;
    AgentShotStats ShotAt(const AgentTargetData &target) const;
    double GetNormalShotPower(double distance) const;
    double Chance(const AgentTargetData &target, double leastMiss = 0) const;
    double Ease(const BallPlaces &balls, BallSet on) const; // of the next pot, 0 to 1
    double Nearness(const ShotOutcome &shot, BallSet on) const;

    Engine::Routine PlaceCueBall();
    std::vector<Engine::Vector3> GetPlaces() const;
    Engine::RoutineOf<Engine::Vector3> ChoosePlace();
    BallInHand &Placement() const;

    std::unique_ptr<PocketSight> mSight;
    double mBestValue = 0; // of this turn's ideas so far
};

} // namespace Ordova
