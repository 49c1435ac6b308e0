#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "support/TestWorld.h"

using namespace Engine;

TEST(TrailRenderer, RemembersWhereItWas) {
    TestWorld world;
    auto &object = world.Root().Child("Ball");
    auto &trail = object.Add<TrailRenderer>();
    trail.Spacing = 0.1;
    for (int i = 0; i < 100; ++i) {
        object.Transform.LocalPosition.x += 0.01;
        world.RunFrames(1);
    }
    EXPECT_NEAR(trail.Points.size(), 10, 1);
    trail.Lifetime = 0.5;
    world.Run(0.4);
    EXPECT_LT(trail.Points.size(), 6u);
    trail.Clear();
    EXPECT_TRUE(trail.Points.empty());
}

TEST(ParticleSystem, KeepsRateAndLifetime) {
    TestWorld world;
    auto &specks = world.Root().Child("Fire").Add<ParticleSystem>();
    specks.EmissionRate = 30;
    specks.StartLifetime = 2;
    world.Run(5);
    EXPECT_NEAR(specks.Count(), 60, 2);
    specks.EmissionRate = 0;
    world.Run(3);
    EXPECT_EQ(specks.Count(), 0u);
    specks.Burst = 12;
    world.Run(1);
    EXPECT_EQ(specks.Count(), 12u);
    world.Run(2);
    specks.StartColor.a = 0; // nobody would see them, yet each picture would be drawn anew
    specks.EmissionRate = 30;
    world.Run(1);
    EXPECT_EQ(specks.Count(), 0u);
}
