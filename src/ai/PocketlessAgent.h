#pragma once
#include "ai/CueBallTracer.h"
#include "ai/PocketlessAgentBehaviour.h"
#include "ai/VantikAgent.h"
#include <span>

namespace Ordova {

// The computer's player of carom and three-cushion. It traces ways of the cue ball until one scores on the
// copy of the table, too. If none does, it tries the cue ball out on each side of both other balls, in a few
// ways to strike it, and weighs how much each way that scores forgives.
class PocketlessAgent : public VantikAgent {
public:
    void Initialize(const VantikAgentStats &stats, V2VantikPlayer &player) override;

protected:
    struct Stroke {   // a way to strike the cue ball
        double Steps; // of 1/32 of the cue's full power
        Engine::Vector2 Spin{0};
    };
    // Traces and tries, the best first, until TakeIfTrue. False: nothing scores.
    virtual Engine::RoutineOf<bool> CategorizePosition() = 0;
    virtual std::span<const Stroke> Strokes() const = 0;
    virtual bool Scores(const ShotOutcome &shot) const = 0;
    // What the place of the balls after a score is worth for the next shot; a sure score is 1.
    virtual double PositionValue(const BallPlaces &) const { return 0; }
    // Completes a shot whose CueTarget is known: what a miss turns, and how far the cue ball has to go.
    virtual void SetMiss(AgentShotStats &shot, int firstBall) const = 0;
    virtual std::vector<AgentNoiseMove> GenerateNoiseMovement() const = 0;
    virtual double GetActionTime() const = 0; // seconds to turn the cue to its aim

    // What a search begins with: traces go by the balls as they lay then.
    void LookAtTable() { mBalls = Balls(); }
    const BallPlaces &Seen() const { return mBalls; }
    CueBallTracer::Path Trace(const AgentShotStats &shot, const CueBallTracer::Limits &limits) const;
    static constexpr int TracesAtOnce = 60, WorkOfTrace = 150; // for HasWorked
    Engine::RoutineOf<bool> TakeIfTrue(AgentShotStats shot);   // on the copy of the table: then it is Found
    struct ShotCandidate {
        AgentShotStats Shot;
        double Cost; // lower is better
    };
    Engine::RoutineOf<bool> TakeIfTrue(std::vector<ShotCandidate> candidates); // one of them, the best first
    double PowerOf(double steps) const; // of 1/32 of the cue's full power, as far as the player's cue allows

    int mSecondaryTargetBall = 2; // that the cue ball is to meet last; at first the red

    Engine::Routine GenerateShot() override;
    AgentShotStats GetPlainShot() const override;
    Engine::Routine Action(AgentShotStats shot, double yaw) override;
    double GetTurnStartDelay() const override { return 0.5; }

private:
    struct Route {
        int Ball = 0;       // that the cue ball meets first
        double Contact = 0; // on which side: degrees from the one that faces it
        Stroke Way{};
        double Chance = 0; // that it scores, with the miss of this level
    };
    AgentShotStats ShotFor(const Route &route) const;
    Engine::Routine ChooseRoute();
    Engine::RoutineOf<std::vector<Route>> FindRoutes();
    double ShareAround(const Route &route, const std::vector<Route> &contacts) const;
    Engine::RoutineOf<bool> Succeeds(Route route, double miss = 0); // miss: degrees
    Engine::RoutineOf<double> MeasureChance(Route route);

    Engine::Routine ApplyNoiseMovement(AgentShotStats shot, double yaw);
    Engine::Routine RotatePreciseAimNoise(double seconds, bool towardsSecondary);
    double GetCueRotationAngleModifier(Engine::Vector3 target) const; // degrees: a small step of the cue

    std::unique_ptr<CueBallTracer> mTracer;
    BallPlaces mBalls;
};

} // namespace Ordova
