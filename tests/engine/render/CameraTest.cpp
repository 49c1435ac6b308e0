#include "engine/render/Camera.h"
#include "engine/platform/Screen.h"
#include "support/TestWorld.h"

using namespace Engine;

struct CameraTest : testing::Test {
    TestWorld World;
    Engine::Screen Screen{World, 1600, 900};
    Camera &Eye = World.Root().Child("Camera").Add<Camera>();

    static void ExpectNear(Vector3 a, Vector3 b) {
        EXPECT_LT(Length(a - b), 1e-6)
            << a.x << " " << a.y << " " << a.z << " / " << b.x << " " << b.y << " " << b.z;
    }
};

// x right, y up, z forward: what is right in the world must be right on the screen.
TEST_F(CameraTest, KeepsRightAndUp) {
    for (bool orthographic : {false, true}) {
        Eye.Orthographic = orthographic;
        ExpectNear(Eye.WorldToScreen({0, 0, 3}), {800, 450, 3});
        const Vector3 point = Eye.WorldToScreen({0.5, 0.25, 3});
        EXPECT_GT(point.x, 800);
        EXPECT_GT(point.y, 450);
        EXPECT_LT(Eye.WorldToScreen({0, 0, -3}).z, 0); // behind
    }
}

TEST_F(CameraTest, FramesWhatItsFieldsSay) {
    Eye.FieldOfView = 90;
    ExpectNear(Eye.WorldToScreen({0, 2, 2}), {800, 900, 2}); // the upper edge, at 45 degrees
    Eye.Orthographic = true;
    Eye.OrthographicSize = 2;
    ExpectNear(Eye.WorldToScreen({0, -2, 7}), {800, 0, 7});
}

TEST_F(CameraTest, FindsThePointUnderThePixel) {
    Eye.Object().Transform.LocalPosition = {1, 2, -3};
    Eye.Object().Transform.LocalRotation = FromEuler({30, 70, 10});
    for (bool orthographic : {false, true}) {
        Eye.Orthographic = orthographic;
        for (Vector3 screen : {Vector3(800, 450, 1), Vector3(10, 800, 4), Vector3(1500, 3, 0.5)}) {
            ExpectNear(Eye.WorldToScreen(Eye.ScreenToWorld(screen)), screen);
            const Ray ray = Eye.ScreenToRay(screen);
            const Vector3 point = Eye.ScreenToWorld(screen);
            EXPECT_LT(Length(glm::cross(point - ray.Origin, ray.Direction)), 1e-6);
        }
    }
}

// The table is aimed at from above through points of depth 0.
TEST_F(CameraTest, FromAboveEveryDepthHasTheSamePlace) {
    Eye.Object().Transform.LocalPosition = {0, 2, 0};
    Eye.Object().Transform.LookAt({0, 0, 0}, Forward);
    Eye.Orthographic = true;
    const Vector3 near = Eye.ScreenToWorld({1200, 700, 0}), far = Eye.ScreenToWorld({1200, 700, 2});
    ExpectNear({near.x, 0, near.z}, far);
    EXPECT_GT(near.x, 0);
    EXPECT_GT(near.z, 0);
}
