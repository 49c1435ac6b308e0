#pragma once
#include "ai/PocketSearch.h"
#include "ai/VantikAgent.h"

namespace Ordova {
class BallInHand;

// The computer's player of the disciplines with pockets. It plays the first easy pot that it sees and that
// drops on the copy of the table, too; a cue ball in hand goes where there is one.
//
// If none does, it tries the easiest out with several powers and spins, and the best of them also with its
// misses. What drops, leaves a good next pot and does no harm if it fails is worth most. Where nothing can be
// potted it just meets a ball on. It knows no way out of a snooker: then it shoots wherever the cue points.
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
    bool HasFouled(const ShotOutcome &shot) const;  // in all disciplines with pockets
    bool IsPoolFoul(const ShotOutcome &shot) const; // in pool a ball must reach a cushion, too
    // Does it do on the copy of the table what it is to do?
    virtual Engine::RoutineOf<bool> ComesTrue(AgentShotStats shot);

    struct Preference {
        std::vector<int> Balls;      // of those on, the first one that can be potted easily is taken
        double MostCost = CostLimit; // of a pot that is easy
    };
    static constexpr double CostLimit = 60;
    virtual Preference GetPreference() const;
    // All pots, in the order in which they are to be tried, then all other ways to meet a ball on.
    std::vector<AgentTargetData> GetTargets(const PocketSearch::CueBallFor &from) const;
    std::vector<AgentTargetData> GetTargets() const; // from where the cue ball lies

    struct Plan { // for the cue ball in hand
        Engine::Vector3 Place{0};
        std::optional<AgentShotStats> Shot{}; // from there
    };
    virtual Engine::RoutineOf<Plan> PlanInHand(); // without a shot: none comes true
    // On that line behind the ball. None: it can't be played from inside the area.
    virtual std::optional<Engine::Vector3> GetDropPlace(const BallPlaces &balls, int ball,
                                                        Engine::Vector3 back) const;
    std::optional<Engine::Vector3> GetPlaceBehind(const BallPlaces &balls, Engine::Vector3 from,
                                                  Engine::Vector3 back, double farthest) const;
    AgentShotStats ShotAt(const AgentTargetData &target) const; // without spin
    double GetNormalShotPower(double distance) const;
    BallInHand &Placement() const;

    Engine::Routine GenerateShot() override;
    AgentShotStats GetPlainShot() const override;
    Engine::Routine Action(AgentShotStats shot, double yaw) override;
    double GetTurnStartDelay() const override { return GetRandomActionDelay(); }
    Engine::Wait Rest() const override { return DelayAi(0.5); }
    // So many action delays for one who poses as a person; a frame for a computer that says what it is.
    Engine::Wait DelayAi(double delays) const;

private:
    struct Idea {
        AgentShotStats Shot;
        double Value = 0; // what it brings him, less what it leaves the other player; in ordinary pots
    };
    // With draw in half of the shots, and wherever the cue ball would follow into a pocket.
    AgentShotStats SpunShotAt(const AgentTargetData &target) const;
    Engine::Routine TryOutIdeas();
    double Worth(const Verdict &verdict, const ShotOutcome &shot) const;
    Engine::RoutineOf<std::vector<Idea>> FindPots(size_t mostTargets);
    std::optional<AgentShotStats> GetFullContact() const;
    AgentShotStats GetShotAhead() const;
    AgentShotStats GetBreakShot() const;
    std::vector<double> GetCueRotationMovements(const AgentShotStats &shot, double yaw) const;
    double Chance(const AgentTargetData &target, double leastMiss = 0) const;
    double Ease(const BallPlaces &balls, BallSet on) const; // of the next pot, 0 to 1
    double Nearness(const ShotOutcome &shot, BallSet on) const;

    Engine::Routine PlaceCueBall();
    std::vector<AgentTargetData> GetTargetsInHand() const; // from places that are free
    std::vector<Engine::Vector3> GetPlaces() const;
    Engine::RoutineOf<Plan> ChoosePlace();
    bool HasPlan() const;

    std::unique_ptr<PocketSight> mSight;
    std::unique_ptr<PocketSearch> mSearch;
    Plan mPlan; // holds as long as the cue ball lies there
};

} // namespace Ordova
