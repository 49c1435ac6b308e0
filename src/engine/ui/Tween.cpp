/*
 * Moves values over time from one component per world, which the first Run creates. Run appends a
 * record and OnFrame steps the records by the real clock. An ended or stopped record gets the Id 0
 * and is removed after the frame's loop, so steps and handlers may start, stop or finish tweens
 * while the loop runs.
 */
#include "engine/ui/Tween.h"
#include "engine/core/World.h"
#include <algorithm>
#include <cmath>
#include <utility>

namespace Engine {
namespace {
double Eased(Ease ease, double t) {
    switch (ease) {
    case Ease::In: return t * t * t;
    case Ease::Out: return 1 - std::pow(1 - t, 3);
    case Ease::InOut: return t * t * (3 - 2 * t);
    case Ease::Back: {
        constexpr double past = 1.4;
        const double u = t - 1;
        // Starts at 0 (u = -1: 1 - 2.4 + 1.4), peaks near 1.07 at t = 0.61 and ends at exactly 1.
        return 1 + u * u * ((past + 1) * u + past);
    }
    default: return t;
    }
}

// A screen that was just made is seen to come, however long its making took.
constexpr double LongestFirstStep = 1 / 30.; // seconds

// Moves all tweens of a world, on an object that nobody deactivates.
class Tweens : public Component {
public:
    struct Running {
        uint64_t Id;
        Ref<Component> Owner;
        double Begin, Seconds;
        Ease Way;
        std::function<void(double)> Step;
        std::function<void()> Done;
        bool Moves = false;
    };
    // By pointer, so that a record stays in place when its own step begins another tween and the
    // list grows.
    std::vector<std::unique_ptr<Running>> All;
    uint64_t Last = 0;

    void OnCreate() override { World().Provide(*this); }
    void OnDestroy() override { World().Withdraw(*this); }
    void OnFrame() override {
        for (size_t i = 0, n = All.size(); i < n; ++i) // those begun meanwhile wait for the next frame
            if (All[i]->Id) Move(*All[i]);
        std::erase_if(All, [](auto &tween) { return !tween->Id; });
    }
    void Move(Running &tween) {
        const double now = World().RealTime();
        // Done once per tween: after a pause of 0.5 s the start moves to 1/30 s ago, so a tween of
        // 0.2 s begins at t = 0.17 instead of being over.
        if (now > tween.Begin && !std::exchange(tween.Moves, true))
            tween.Begin = std::max(tween.Begin, now - LongestFirstStep);
        const double t = tween.Seconds > 0 ? (now - tween.Begin) / tween.Seconds : 1;
        if (!tween.Owner)
            tween.Id = 0;
        else if (t >= 1)
            End(tween);
        else if (tween.Step)
            Call([&] { tween.Step(Eased(tween.Way, t)); });
    }
    void End(Running &tween) {
        // Cleared first, so a step that finishes or stops its own tween finds nothing and the end
        // can't run twice.
        tween.Id = 0;
        const Ref<Component> owner = tween.Owner;
        if (tween.Step) Call([&] { tween.Step(1); });
        // The last step may have destroyed the owner, so it is checked again.
        if (owner && tween.Done) Call(tween.Done);
    }
    void Call(const auto &call) { // one that throws must not keep the others from their end
        World().Guard("tween", call);
    }
    static Running *Find(Engine::World &world, uint64_t id) {
        // Ended records have the Id 0 until they are removed, so 0 must not be searched for.
        if (const Tweens *tweens = world.Try<Tweens>(); tweens && id)
            for (auto &tween : tweens->All)
                if (tween->Id == id) return tween.get();
        return nullptr;
    }
};
} // namespace

uint64_t Tween::Run(Component &owner, double seconds, std::function<void(double)> step,
                    std::function<void()> done, Ease ease) {
    World &world = owner.World();
    Tweens *known = world.Try<Tweens>();
    Tweens &tweens = known ? *known : world.Root().Child("Tweens").Add<Tweens>();
    tweens.All.push_back(std::make_unique<Tweens::Running>(Tweens::Running{
        ++tweens.Last, &owner, world.RealTime(), seconds, ease, std::move(step), std::move(done)}));
    return tweens.Last;
}
void Tween::Stop(World &world, uint64_t id) {
    if (Tweens::Running *tween = Tweens::Find(world, id)) tween->Id = 0;
}
void Tween::Finish(World &world, uint64_t id) {
    if (Tweens::Running *tween = Tweens::Find(world, id)) world.Get<Tweens>().End(*tween);
}
bool Tween::IsRunning(World &world, uint64_t id) {
    return Tweens::Find(world, id) != nullptr;
}

} // namespace Engine
