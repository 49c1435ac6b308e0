#include "engine/ui/Tween.h"
#include "support/TestWorld.h"
#include <gmock/gmock.h>

using namespace Engine;

TEST(Tween, TheEndArrivesWhateverHappensMeanwhile) {
    const struct {
        const char *Name;
        std::function<void(Component &)> Meanwhile;
        bool Arrives;
    } cases[] = {
        {"nothing", [](Component &) {}, true},
        {"deactivated", [](Component &c) { c.Object().SetActive(false); }, true},
        {"parent deactivated", [](Component &c) { c.Object().Parent()->SetActive(false); }, true},
        {"disabled", [](Component &c) { c.SetEnabled(false); }, true},
        {"paused", [](Component &c) { c.World().TimeScale = 0; }, true},
        {"destroyed", [](Component &c) { c.Object().Destroy(); }, false},
    };
    for (auto &[name, meanwhile, arrives] : cases) {
        TestWorld world;
        Component &owner = world.Root().Child("Parent").Child("Owner").Add<Component>();
        std::vector<double> steps;
        int done = 0;
        Tween::Run(owner, 0.25, [&](double t) { steps.push_back(t); }, [&] { ++done; }, Ease::None);
        world.Run(0.1);
        EXPECT_NEAR(steps.back(), 0.4, 0.08) << name;
        meanwhile(owner);
        world.Run(1);
        EXPECT_EQ(done, arrives) << name;
        EXPECT_EQ(steps.back() == 1, arrives) << name;
    }
}

TEST(Tween, StopAndFinish) {
    TestWorld world;
    world.ErrorsExpected = true;
    Component &owner = world.Root().Add<Component>();
    std::string log;
    auto run = [&](char name) { return Tween::Run(owner, 1, {}, [&log, name] { log += name; }); };
    const uint64_t a = run('a'), b = run('b');
    run('c');
    Tween::Run(owner, 0.5, [](double) { throw std::runtime_error("broken"); }, [&] { log += 'd'; });
    Tween::Run(owner, 0.1, {}, [&] { run('e'); }); // begun from inside another's end
    Tween::Stop(world, a);
    Tween::Finish(world, b);
    EXPECT_EQ(log, "b");
    EXPECT_FALSE(Tween::IsRunning(world, b));
    world.Run(2);
    EXPECT_EQ(log, "bdce");
}

TEST(Tween, ASlowFrameBeforeItsFirstStepTakesNothingAway) {
    TestWorld world;
    Component &owner = world.Root().Add<Component>();
    std::vector<double> steps;
    Tween::Run(owner, 0.2, [&](double t) { steps.push_back(t); }, {}, Ease::None);
    world.Frame(0.5); // the screen that it moves was built meanwhile
    EXPECT_LT(steps.at(0), 0.2);
    world.Frame(0.1); // later it keeps the time
    EXPECT_GT(steps.at(1), 0.6);
}
