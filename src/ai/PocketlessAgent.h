#pragma once
#include "ai/VantikAgent.h"
#include <span>

namespace Ordova {

// The computer's player of carom and three-cushion. It tries the cue ball out on each side of both other
// balls, in a few ways to strike it, and weighs how much each way that scores forgives.
class PocketlessAgent : public VantikAgent {
protected:
    struct Stroke {   // a way to strike the cue ball
        double Steps; // of 1/32 of the cue's full power
        Engine::Vector2 Spin{0};
    };
    virtual std::span<const Stroke> Strokes() const = 0;
    virtual bool Scores(const ShotOutcome &shot) const = 0;
    // What the place of the balls after a score is worth for the next shot; a sure score is 1.
    virtual double PositionValue(const BallPlaces &) const { return 0; }

    Engine::Routine GenerateShot() override;
    AgentShotStats GetPlainShot() const override;

private:
    struct Route {
        int Ball = 0;       // that the cue ball meets first
        double Contact = 0; // on which side: degrees from the one that faces it
        Stroke Way{};
        double Chance = 0; // that it scores, with the miss of this level
    };
    AgentShotStats ShotFor(const Route &route) const;
    Engine::RoutineOf<std::vector<Route>> FindRoutes();
    double ShareAround(const Route &route, const std::vector<Route> &contacts) const;
    Engine::RoutineOf<bool> Succeeds(Route route, double miss = 0); // miss: degrees
    Engine::RoutineOf<double> MeasureChance(Route route);
};

} // namespace Ordova
