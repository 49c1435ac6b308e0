#include "engine/render/ParticleSystem.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"

namespace Engine {

ParticleSystem::ParticleSystem() : mQuads(std::make_shared<Mesh>()) {
    static const auto glow = std::make_shared<Engine::Material>("glow", Engine::Material::Blending::Add);
    Material = glow;
}

void ParticleSystem::OnFrame() {
    const double time = World().FrameTime();
    std::erase_if(mSpecks, [&](Speck &speck) { return (speck.Age += time) >= speck.Lifetime; });
    for (Speck &speck : mSpecks) {
        speck.Velocity += Drift * time;
        speck.Position += speck.Velocity * time;
    }
    const Transform &source = Object().Transform;
    for (mOwed += EmissionRate * time; mOwed >= 1; --mOwed) {
        const Quaternion turn = AngleAxis(Random::Range(0., 360.), Forward) *
                                AngleAxis(Spread * std::sqrt(Random::Value()), Engine::Right);
        mSpecks.push_back({source.Position(), source.Rotation() * turn * Forward * StartSpeed, StartColor, 0,
                           StartLifetime});
    }
}

void ParticleSystem::Collect(SceneDraws &draws, const Camera &camera) const {
    if (mSpecks.empty()) return;
    const Transform &viewer = camera.Object().Transform;
    const Vector3 right = viewer.Right(), up = viewer.Up(), back = -viewer.Forward();
    Vector4 brightest(1e-6);
    for (const Speck &speck : mSpecks) brightest = glm::max(brightest, speck.Color);
    mQuads->Clear();
    for (const Speck &speck : mSpecks) {
        const double age = speck.Age / speck.Lifetime, size = StartSize + (EndSize - StartSize) * age;
        Vector4 color = speck.Color / brightest;
        color.a *= std::min(age * 8, 1.) * (1 - age);
        mQuads->Grid(2, 2, [&](int x, int y, Mesh::Vertex &v) {
            v.Texture = {x, y};
            v.Position = speck.Position + (right * (x * 2. - 1) + up * (y * 2. - 1)) * size;
            v.Normal = back;
            v.Color = glm::u8vec4(Vector4(glm::sqrt(Vector3(color)), color.a) * 255.);
        });
    }
    draws.push_back({Material.get(), mQuads.get(), Matrix4(1), brightest});
}

} // namespace Engine
