#include "engine/render/ParticleSystem.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"
#include <algorithm>
#include <utility>

namespace Engine {

ParticleSystem::ParticleSystem() : mQuads(std::make_shared<Mesh>()) {
    static const auto glow = std::make_shared<Engine::Material>("glow", Engine::Material::Blending::Add);
    Material = glow;
}

void ParticleSystem::OnFrame() {
    const double time = World().FrameTime();
    const Vector3 drift = GoesAlong ? glm::inverse(Object().Transform.Rotation()) * Drift : Drift;
    std::erase_if(mSpecks, [&](Speck &speck) { return (speck.Age += time) >= speck.Lifetime; });
    for (Speck &speck : mSpecks) {
        speck.Velocity += drift * time;
        speck.Position += speck.Velocity * time;
    }
    if (StartColor.a <= 0) return;
    for (mOwed += EmissionRate * time + std::exchange(Burst, 0); mOwed >= 1; --mOwed) Emit();
}

void ParticleSystem::Emit() {
    const Transform &source = Object().Transform;
    const Quaternion turn = AngleAxis(Random::Range(0., 360.), Forward) *
                            AngleAxis(Spread * std::sqrt(Random::Value()), Engine::Right);
    const double share = 1 - Unlike * Random::Value();
    const Vector3 velocity = turn * Forward * (StartSpeed * share);
    mSpecks.push_back({GoesAlong ? Vector3(0) : source.Position(),
                       GoesAlong ? velocity : source.Rotation() * velocity, StartColor, 0,
                       StartLifetime * share});
}

void ParticleSystem::Collect(SceneDraws &draws, const Camera &camera) const {
    if (mSpecks.empty()) return;
    // Nothing cuts a speck, since it is drawn nearer to the eye: by so many of its sizes, or this share of
    // the way.
    constexpr double nearer = 3, most = 0.5;
    const Transform &viewer = camera.Object().Transform, &source = Object().Transform;
    const Vector3 origin = source.Position();
    const Quaternion turn = source.Rotation();
    const Vector3 right = viewer.Right(), up = viewer.Up(), back = -viewer.Forward();
    Vector4 brightest(1e-6);
    for (const Speck &speck : mSpecks) brightest = glm::max(brightest, speck.Color);
    mQuads->Clear();
    for (const Speck &speck : mSpecks) {
        const double age = speck.Age / speck.Lifetime, size = StartSize + (EndSize - StartSize) * age;
        const Vector3 middle = GoesAlong ? origin + turn * speck.Position : speck.Position;
        const Vector3 toEye = viewer.Position() - middle;
        const double share = camera.Orthographic ? 0 : std::min(nearer * size / glm::length(toEye), most);
        const Vector3 place = middle + (camera.Orthographic ? back * (nearer * size) : toEye * share);
        Vector4 color = speck.Color / brightest;
        color.a *= std::min(age * 8, 1.) * (1 - age);
        mQuads->Grid(2, 2, [&](int x, int y, Mesh::Vertex &v) {
            v.Texture = {x, y};
            v.Position = place + (right * (x * 2. - 1) + up * (y * 2. - 1)) * (size * (1 - share));
            v.Normal = back;
            v.Color = glm::u8vec4(Vector4(glm::sqrt(Vector3(color)), color.a) * 255.);
        });
    }
    draws.push_back({Material.get(), mQuads.get(), Matrix4(1), brightest});
}

} // namespace Engine
