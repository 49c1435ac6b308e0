#include "foundation/ui/VirtualCursor.h"
#include "foundation/CrossPlatformInput.h"
#include "support/TestInterface.h"
using namespace Ordova;
using Engine::Vector2;

namespace {
struct Stick : InputMethod {
    Engine::Vector3 Axis{0};
    bool Precise = false;
    Engine::Vector3 GetAxis() override { return Axis; }
    bool GetPreciseAimInput() override { return Precise; }
};
} // namespace

TEST(VirtualCursor, FollowsTheAxisOverTheCanvas) {
    TestLayouts layouts;
    TestInterface world(layouts.Folder);
    auto owned = std::make_unique<Stick>();
    Stick &stick = *owned;
    CrossPlatformInput::Connect(world);
    CrossPlatformInput::SetCurrentInputMethod(std::move(owned));
    auto &canvas = world.Interface.MakeCanvas("ClientCanvas");
    world.Interface.Layout();
    const auto at = [&canvas] {
        const Vector2 size(canvas.Bounds().Width, canvas.Bounds().Height);
        return (VirtualCursor::GetCursorViewportPoint() - 0.5) * size;
    };

    EXPECT_EQ(VirtualCursor::GetCursorViewportPoint(), Vector2(0)) << "there is none";
    VirtualCursor::Init(world);
    stick.Axis = {1, 0, 0};
    world.Run(1);
    EXPECT_EQ(at(), Vector2(0)) << "hidden";

    VirtualCursor::ShowCursor();
    world.Run(1);
    EXPECT_NEAR(at().x, 600, 1e-6);
    stick.Precise = true;
    world.Run(1);
    EXPECT_NEAR(at().x, 760, 1e-6);
    stick.Precise = false;
    stick.Axis = {1, 1, 0};
    world.Run(2);
    EXPECT_EQ(VirtualCursor::GetCursorViewportPoint(), Vector2(1)) << "it stops at the edges";

    canvas.Object().Destroy();
    world.RunFrames(1);
    EXPECT_EQ(VirtualCursor::GetCursorViewportPoint(), Vector2(0));
}
