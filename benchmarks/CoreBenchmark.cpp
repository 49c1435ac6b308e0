#include "Benchmark.h"
#include "engine/core/World.h"
using namespace Engine;

namespace {
int sWork = 0;
template <int Kind>
struct Idle : Component {
    int Weight = Kind;
};
template <int Kind>
struct Busy : Component {
    int Weight = Kind;
    void OnFrame() override { sWork += Weight; }
};
struct Waiting : Component {
    Routine Wait() {
        for (;;) {
            co_await Seconds(1);
            ++sWork;
        }
    }
};
} // namespace

static const Benchmark sFrame("core: a frame of 5,000 components, 500 hooks, 200 routines", "us", [] {
    World world;
    for (int i = 0; i < 500; ++i) {
        SceneObject &object = world.Root().Child("object");
        i % 2 ? (void)object.Add<Busy<0>>() : (void)object.Add<Busy<1>>();
        for (int k = 0; k < 3; ++k) {
            object.Add<Idle<0>>();
            object.Add<Idle<1>>();
            object.Add<Idle<2>>();
        }
    }
    auto &waiting = world.Root().Add<Waiting>();
    for (int i = 0; i < 200; ++i) waiting.Start(waiting.Wait());
    return 1e6 * SecondsPerCall([&] { world.Frame(1 / 60.); }); // with its 16 or 17 physics steps
});
