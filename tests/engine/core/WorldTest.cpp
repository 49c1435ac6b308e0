#include "support/TestWorld.h"
using namespace Engine;

namespace {
struct Diary : Component {
    std::vector<std::string> *Lines;
    void OnCreate() override { Write("create"); }
    void OnEnable() override { Write("enable"); }
    void OnStart() override {
        Write("start");
        Start(WaitForStep());
        Start(WaitForFrame());
        Start(WaitForEnd());
    }
    void OnStep() override {
        if (World().StepNumber() == 1) Write("step");
    }
    void OnFrame() override { Write("frame"); }
    void OnAfterFrame() override { Write("after"); }
    void OnDisable() override { Write("disable"); }
    void OnDestroy() override { Write("destroy"); }
    void Write(const char *line) { Lines->push_back(line); }
    Routine WaitForStep() {
        co_await PhysicsStep();
        Write("step waiter");
    }
    Routine WaitForFrame() {
        co_await Frames(0);
        Write("frame waiter");
    }
    Routine WaitForEnd() {
        co_await EndOfFrame();
        Write("end waiter");
    }
};
} // namespace

TEST(World, KeepsTheOrderOfAFrame) {
    TestWorld world;
    std::vector<std::string> lines;
    auto note = [&](const char *line) { return [&lines, line] { lines.push_back(line); }; };
    world.SampleInput = note("input");
    world.Solve = note("solve");
    world.RaisePointerEvents = note("pointer");
    world.Draw = note("draw");
    world.Root().Child("diary").Add<Diary>([&](Diary &d) { d.Lines = &lines; }).Object().Destroy();
    world.Frame(World::StepLength);
    const std::vector<std::string> expected{"create", "enable",      "input",      "start",   "step",
                                            "solve",  "step waiter", "pointer",    "frame",   "frame waiter",
                                            "after",  "draw",        "end waiter", "disable", "destroy"};
    EXPECT_EQ(lines, expected);
}

TEST(World, LeapsOnlyUnseen) {
    TestWorld world;
    world.Frame(1);
    EXPECT_EQ(world.StepNumber(), 100u);
    world.Frame(1, false);
    EXPECT_EQ(world.StepNumber(), 1100u);
    world.Frame(3600, false); // the machine slept
    EXPECT_LE(world.StepNumber(), 5000u);
    EXPECT_DOUBLE_EQ(world.Time(), 3602);
}

TEST(World, PartsMayThrowAndNothingDiesWhileTheyRun) {
    TestWorld world;
    world.ErrorsExpected = true;
    Ref<SceneObject> object = world.Root().Child("struck");
    world.Solve = [&] {
        object->Destroy();
        world.Flush();
        if (object) throw std::runtime_error("alive");
    };
    world.Frame(World::StepLength);
    EXPECT_EQ(world.Errors, std::vector<std::string>{"alive"});
    EXPECT_FALSE(object);
}
