// Components that create, destroy, switch off, stop, subscribe and raise at random from inside each other's
// hooks, handlers and routines. What it finds, it finds best under the sanitizers.
#include "support/TestWorld.h"
#include <gmock/gmock.h>
#include <random>
using namespace Engine;

namespace {
struct Stage {
    std::mt19937 Draws;
    std::vector<Ref<SceneObject>> Objects;
    std::vector<std::string> Faults;
    int Depth = 0, Components = 0;

    bool OneIn(int n) { return Below(n) == 0; }
    int Below(int n) { return int(Draws() % unsigned(n)); }
    SceneObject *Any() { return Objects.empty() ? nullptr : Objects[Below(int(Objects.size()))].Get(); }
};
struct ExpectedError : std::exception {};
const std::string Memory = "text on the heap, which whoever outlives its component reads after it was freed";

struct Actor : Component {
    Stage *On;
    std::string Text = Memory;
    Event<int> Call;
    Ref<Actor> Peer;
    RoutineHandle Last;
    bool Created = false, Enabled = false;

    explicit Actor(Stage &stage) : On(&stage) { ++On->Components; }
    ~Actor() override { --On->Components; }

    void Check(bool well, const char *what) {
        if (!well || Text != Memory) On->Faults.push_back(what);
    }
    void OnCreate() override {
        Check(!std::exchange(Created, true), "created twice");
        Act();
    }
    void OnEnable() override {
        Check(Created && !std::exchange(Enabled, true), "enabled twice or before creation");
        Act();
    }
    void OnDisable() override {
        Check(std::exchange(Enabled, false), "disabled twice");
        Act();
    }
    void OnStart() override { OnFrame(); }
    void OnFrame() override {
        Check(Enabled, "called while disabled");
        if (On->OneIn(4)) Act();
    }
    void OnStep() override {
        Check(Enabled, "step while disabled");
        if (On->OneIn(160)) Act();
    }
    void OnAfterFrame() override { OnFrame(); }
    void OnDestroy() override {
        Check(!Enabled, "destroyed while enabled");
        Act();
    }

    Routine Walk(int steps) {
        const std::string mine = Memory;
        for (int i = 0; i < steps; ++i) {
            switch (On->Below(8)) {
            case 0: co_await NextFrame(); break;
            case 1: co_await EndOfFrame(); break;
            case 2: co_await PhysicsStep(On->Below(20)); break;
            case 3: co_await Seconds(On->Below(10) * 0.01); break;
            case 4: co_await RealSeconds(0.03); break;
            case 5: co_await Until([this] { return Text == Memory && On->OneIn(3); }); break;
            case 6:
                if (Actor *peer = Peer.Get(); peer && steps < 6)
                    co_await peer->Walk(On->Below(3));
                else
                    co_await Walk(0);
                break;
            case 7: co_await Last; break;
            }
            Check(mine == Memory, "routine outlived its frame");
            if (On->OneIn(3)) Act();
            if (On->OneIn(60)) throw ExpectedError();
        }
    }
    void Act() {
        if (On->Depth > 6) return;
        ++On->Depth;
        try {
            DoSomething();
        } catch (const std::logic_error &) {
        }
        --On->Depth;
    }
    // Refused with a logic_error: what is done to an object while it dies, or hangs it below itself.
    void DoSomething() {
        SceneObject *any = On->Any();
        switch (On->Below(17)) {
        case 0:
            if (!any || On->Objects.size() >= 150) return;
            On->Objects.push_back(any->Child("child", On->Below(4)));
            On->Objects.back()->Add<Actor>([&](Actor &a) { a.Peer = this; }, *On);
            return;
        case 1:
            if (any && On->OneIn(3)) any->Destroy();
            return;
        case 2:
        case 3:
            if (any) any->SetActive(On->Below(8));
            return;
        case 4:
            if (Actor *actor = any ? any->Find<Actor>() : nullptr) actor->SetEnabled(On->Below(3));
            return;
        case 5:
        case 6:
            for (int i = On->Below(4); i >= 0 && World().RoutineCount() < 600; --i)
                Last = Start(Walk(On->Below(9)), "walk");
            return;
        case 7:
            if (On->OneIn(3)) StopAll();
            return;
        case 8:
            if (Peer) Peer->Stop(Peer->Last);
            return;
        case 9:
            if (Peer)
                Peer->Call.Add(this, [this](int) {
                    Check(true, "handler outlived its owner");
                    if (On->OneIn(4)) Act();
                });
            return;
        case 10:
            if (Peer) Peer->Call.Remove(this);
            return;
        case 11: return Call(1);
        case 12:
            if (Actor *actor = any ? any->Find<Actor>() : nullptr) Peer = actor;
            return;
        case 13: return World().Flush();
        case 14:
            if (On->OneIn(3)) Destroy();
            return;
        case 15:
            if (any) any->Add<Actor>(*On);
            return;
        case 16:
            if (SceneObject *other = On->Any(); any && other) any->SetParent(*other);
            return;
        }
    }
};
} // namespace

TEST(RandomActs, LeaveTheWorldSound) {
    const bool brief = std::getenv("BRIEF_TESTS");
    for (unsigned seed = 1; seed <= (brief ? 3 : 20); ++seed) {
        SCOPED_TRACE(seed);
        Stage stage;
        stage.Draws.seed(seed);
        {
            TestWorld world;
            world.OnError = [&](const char *where, std::exception_ptr error) {
                try {
                    std::rethrow_exception(error);
                } catch (const ExpectedError &) {
                } catch (const std::exception &e) {
                    stage.Faults.push_back(std::string(where) + ": " + e.what());
                }
            };
            for (int frame = 0; frame < 400; ++frame) {
                if (stage.Objects.size() < 20 || stage.OneIn(60)) {
                    SceneObject &object = world.Root().Child("object");
                    stage.Objects.push_back(object);
                    object.Add<Actor>(stage);
                }
                std::erase_if(stage.Objects, [](auto &o) { return !o; });
                world.Frame(0.016);
            }
        }
        EXPECT_EQ(stage.Components, 0);
        EXPECT_THAT(stage.Faults, testing::IsEmpty());
        if (HasFailure()) return;
    }
}
