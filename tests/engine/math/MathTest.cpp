#include "engine/math/Math.h"
#include "engine/math/Curve.h"
#include "engine/math/Random.h"
#include <gtest/gtest.h>
using namespace Engine;

static void ExpectNear(Vector3 a, Vector3 b) {
    EXPECT_NEAR(Length(a - b), 0, 1e-9) << a.x << ' ' << a.y << ' ' << a.z;
}

TEST(Math, IsLeftHanded) {
    ExpectNear(FromEuler({0, 90, 0}) * Forward, Right);
    ExpectNear(FromEuler({90, 0, 0}) * Forward, Down);
    ExpectNear(FromEuler({0, 0, 90}) * Right, Up);
    EXPECT_NEAR(SignedAngle(Forward, Right, Up), 90, 1e-9);
    ExpectNear(LookRotation(Right) * Forward, Right);
    ExpectNear(LookRotation({1, 1, 0}) * Up, Normalized({-1, 1, 0}));
}

TEST(Math, EulerAnglesSurviveTheRoundTrip) {
    for (double pitch : {0., 20., 89., 90., 270., 340.})
        for (double yaw : {0., 45., 180., 359.})
            for (double roll : {0., 30., 200.}) {
                SCOPED_TRACE(testing::Message() << pitch << ' ' << yaw << ' ' << roll);
                const Quaternion turned = FromEuler({pitch, yaw, roll});
                const Vector3 angles = ToEuler(turned);
                EXPECT_NEAR(std::abs(glm::dot(FromEuler(angles), turned)), 1, 1e-9);
                if (std::abs(std::cos(pitch * DegreesToRadians)) < 1e-6)
                    continue; // yaw and roll are one there
                for (int i = 0; i < 3; ++i)
                    EXPECT_NEAR(std::remainder(angles[i] - Vector3(pitch, yaw, roll)[i], 360), 0, 1e-6);
            }
}

TEST(Math, FractionsAreClampedAndZeroVectorsHarmless) {
    EXPECT_EQ(Lerp(2, 4, 7), 4);
    EXPECT_EQ(Lerp(2, 4, -1), 2);
    EXPECT_EQ(InverseLerp(3, 3, 5), 0);
    EXPECT_NEAR(LerpAngle(350, 10, 0.5), 360, 1e-9);
    EXPECT_NEAR(std::abs(glm::dot(Lerp(AngleAxis(0, Up), -AngleAxis(90, Up), 0.5), AngleAxis(45, Up))), 1,
                1e-9);
    EXPECT_EQ(Normalized(Vector3(0)), Vector3(0));
    EXPECT_EQ(Angle(Vector3(0), Up), 0);
    EXPECT_EQ(LookRotation(Vector3(0)), NoRotation);
    EXPECT_NEAR(Repeat(-30, 360), 330, 1e-9);
}

TEST(Curve, StaysBetweenNeighbouringKeys) {
    const std::vector<Curve::Key> keys{{0, 0}, {1, 5}, {2, 5}, {3, 1}, {10, 2}};
    const Curve curve(keys), loop(keys, Curve::Outside::Loop);
    for (size_t i = 1; i < keys.size(); ++i)
        for (double t = 0; t <= 1; t += 0.01) {
            const double value = curve(Lerp(keys[i - 1].At, keys[i].At, t));
            EXPECT_GE(value, std::min(keys[i - 1].Value, keys[i].Value) - 1e-9);
            EXPECT_LE(value, std::max(keys[i - 1].Value, keys[i].Value) + 1e-9);
        }
    EXPECT_EQ(curve(-5), 0);
    EXPECT_EQ(curve(50), 2);
    EXPECT_NEAR(loop(-7), curve(3), 1e-9);
    EXPECT_EQ(Curve()(3), 0);
}

TEST(Random, StaysInRangeAndRepeatsWithItsSeed) {
    Random::Seed(7);
    int counts[4] = {};
    std::vector<double> first;
    for (int i = 0; i < 4000; ++i) ++counts[Random::Range(0, 4)];
    for (int count : counts) EXPECT_NEAR(count, 1000, 150);
    EXPECT_EQ(Random::Range(5, 5), 5);
    for (int i = 0; i < 5; ++i) first.push_back(Random::Value());
    Random::Seed(7);
    for (int i = 0; i < 4000; ++i) Random::Range(0, 4);
    for (double value : first) EXPECT_EQ(Random::Value(), value);
}
