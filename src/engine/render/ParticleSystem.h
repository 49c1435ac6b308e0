#pragma once
#include "engine/render/Renderable.h"
#include <vector>

namespace Engine {
class Mesh;

// Soft glowing specks that leave the object along its forward axis. New values hold for new specks.
class ParticleSystem : public Renderable {
public:
    Vector4 StartColor{1};    // linear; above 1 it glows
    double EmissionRate = 20; // a second
    double StartLifetime = 1; // seconds
    double StartSpeed = 0.2;  // metres a second
    double StartSize = 0.02, EndSize = 0.05;
    double Spread = 15; // degrees about the axis
    Vector3 Drift{0};   // metres a second squared: heat rises

    ParticleSystem();
    void OnFrame() override;
    void Collect(SceneDraws &draws, const Camera &camera) const override;
    size_t Count() const { return mSpecks.size(); }

private:
    struct Speck {
        Vector3 Position, Velocity;
        Vector4 Color;
        double Age, Lifetime;
    };
    std::vector<Speck> mSpecks;
    double mOwed = 0;
    std::shared_ptr<Mesh> mQuads;
};

} // namespace Engine
