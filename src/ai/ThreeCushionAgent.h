#pragma once
#include "ai/PocketlessAgent.h"

namespace Ordova {

// Traces the cue ball in every direction, struck in each of six ways. It prefers to play off cushions first,
// and without side spin.
class ThreeCushionAgent : public PocketlessAgent {
protected:
    Engine::RoutineOf<bool> CategorizePosition() override;
    std::span<const Stroke> Strokes() const override;
    bool Scores(const ShotOutcome &shot) const override;
    void SetMiss(AgentShotStats &shot, int firstBall) const override;
    std::vector<AgentNoiseMove> GenerateNoiseMovement() const override {
        return PocketlessAgentBehaviour::GenerateThreeCushionNoiseMovement();
    }
    double GetActionTime() const override { return 1.5; }
};

} // namespace Ordova
