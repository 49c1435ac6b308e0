#include "support/TestWorld.h"
#include <gmock/gmock.h>
using namespace Engine;
using testing::ElementsAre;

namespace {
struct Listener : Component {
    std::vector<int> Heard;
    void Hear(int value) { Heard.push_back(value); }
};
struct EventTest : testing::Test {
    TestWorld World;
    Event<int> Said;
    std::vector<std::string> Lines;
    auto Note(const char *line) {
        return [this, line](int) { Lines.push_back(line); };
    }
};
} // namespace

TEST_F(EventTest, HandlersMayComeAndGoDuringARaise) {
    uint64_t second = 0;
    Said.Add([&](int) {
        Lines.push_back("first");
        Said.Remove(second);
        Said.Add(Note("added"));
    });
    second = Said.Add(Note("removed"));
    Said.Add(Note("last"));
    Said(1);
    EXPECT_THAT(Lines, ElementsAre("first", "last"));
    Lines.clear();
    Said(2);
    EXPECT_THAT(Lines, ElementsAre("first", "last", "added"));
}

TEST_F(EventTest, ARaiseInsideARaiseKeepsLaterHandlers) {
    Said.Add([&](int depth) {
        Lines.push_back("outer");
        if (depth > 0) Said(depth - 1);
    });
    Said.Add(Note("inner"));
    Said(1);
    EXPECT_THAT(Lines, ElementsAre("outer", "outer", "inner", "inner"));
}

TEST_F(EventTest, AHandlerVanishesWithItsOwner) {
    auto &listener = World.Root().Child("listener").Add<Listener>();
    Said.Add(&listener, &Listener::Hear);
    Said(1);
    EXPECT_THAT(listener.Heard, ElementsAre(1));
    EXPECT_TRUE(Said.HasHandlers());
    listener.Destroy();
    World.Flush();
    Said(2);
    EXPECT_FALSE(Said.HasHandlers());
}

TEST_F(EventTest, MayDieDuringItsOwnRaise) {
    auto event = std::make_unique<Event<>>();
    event->Add([&] {
        Lines.push_back("called");
        event.reset();
    });
    event->Add([&] { Lines.push_back("too late"); });
    (*event)();
    EXPECT_THAT(Lines, ElementsAre("called"));
}
