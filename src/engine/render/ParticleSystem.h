#pragma once
#include "engine/render/Renderable.h"
#include <vector>

namespace Engine {
class Mesh;

// Soft glowing specks that leave the object along its forward axis. New values hold for new specks; there are
// none while StartColor has no alpha. They lie over what they glow about, rather than being cut by it.
class ParticleSystem : public Renderable {
public:
    Vector4 StartColor{1};    // linear; above 1 it glows
    double EmissionRate = 20; // a second
    int Burst = 0;            // so many more leave together in the next frame
    double StartLifetime = 1; // seconds
    double StartSpeed = 0.2;  // metres a second
    double StartSize = 0.02, EndSize = 0.05;
    double Spread = 15;     // degrees about the axis
    double Unlike = 0;      // share of speed and lifetime that a speck may lack
    Vector3 Drift{0};       // metres a second squared: heat rises
    bool GoesAlong = false; // specks move and turn with the object

    ParticleSystem();
    void OnFrame() override;
    void Collect(SceneDraws &draws, const Camera &camera) const override;
    size_t Count() const { return mSpecks.size(); }

private:
    void Emit();
    struct Speck {
        Vector3 Position, Velocity; // the object's, if they go along with it
        Vector4 Color;
        double Age, Lifetime;
    };
    std::vector<Speck> mSpecks;
    double mOwed = 0;
    std::shared_ptr<Mesh> mQuads;
};

} // namespace Engine
