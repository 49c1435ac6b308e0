// What happens to objects and components between creation and destruction.
#include "support/TestWorld.h"
#include <gmock/gmock.h>
using namespace Engine;
using testing::ElementsAre;

namespace {
struct Life : Component {
    std::vector<std::string> *Lines;
    std::function<void()> OnDeath;
    void Write(const char *what) { Lines->push_back(Object().Name + " " + what); }
    void OnCreate() override { Write("create"); }
    void OnEnable() override { Write("enable"); }
    void OnStart() override { Write("start"); }
    void OnDisable() override { Write("disable"); }
    void OnDestroy() override {
        Write("destroy");
        if (OnDeath) OnDeath();
    }
};
template <int Order>
struct Late : Component {
    static constexpr int AfterOrder = Order;
    std::vector<int> *Orders;
    void OnAfterFrame() override { Orders->push_back(Order); }
};
struct LifeTest : testing::Test {
    std::vector<std::string> Lines; // must outlive the world
    TestWorld World;
    Life &Live(SceneObject &object) {
        return object.Add<Life>([this](Life &life) { life.Lines = &Lines; });
    }
    std::vector<std::string> Taken() { return std::exchange(Lines, {}); }
};
} // namespace

TEST_F(LifeTest, FollowsTheWholeHierarchy) {
    SceneObject &parent = World.Root().Child("parent", false), &child = parent.Child("child");
    Live(child);
    World.RunFrames(1);
    EXPECT_THAT(Taken(), ElementsAre());
    parent.SetActive(true);
    EXPECT_THAT(Taken(), ElementsAre("child create", "child enable"));
    World.RunFrames(1);
    EXPECT_THAT(Taken(), ElementsAre("child start"));
    parent.SetActive(false);
    child.SetActive(false);
    parent.SetActive(true);
    EXPECT_THAT(Taken(), ElementsAre("child disable"));
    child.Find<Life>()->SetEnabled(false);
    child.SetActive(true);
    EXPECT_THAT(Taken(), ElementsAre());
    child.Find<Life>()->SetEnabled(true);
    World.RunFrames(1);
    EXPECT_THAT(Taken(), ElementsAre("child enable"));
}

TEST_F(LifeTest, DestructionWaitsForTheEndOfTheFrameAndTakesAllBelow) {
    SceneObject &parent = World.Root().Child("parent"), &child = parent.Child("child");
    Ref<Life> upper = Live(parent), lower = Live(child);
    Ref<SceneObject> object = child;
    upper->OnDeath = [&] { EXPECT_TRUE(lower && object); };
    World.RunFrames(1);
    Taken();
    parent.Destroy();
    EXPECT_TRUE(upper && lower && object);
    World.RunFrames(1);
    EXPECT_THAT(Taken(), ElementsAre("parent disable", "child disable", "parent destroy", "child destroy"));
    EXPECT_FALSE(upper || lower || object);
    EXPECT_THROW(upper->Write("after death"), std::runtime_error);
    Live(World.Root().Child("heir")); // takes the free slot
    EXPECT_FALSE(upper || lower || object);
}

TEST_F(LifeTest, OneComponentCanGoAlone) {
    SceneObject &object = World.Root().Child("object");
    Ref<Life> first = Live(object), second = Live(object);
    first->Destroy();
    World.RunFrames(1);
    EXPECT_FALSE(first);
    EXPECT_EQ(object.Find<Life>(), second.Get());
}

TEST_F(LifeTest, WhatDiesTakesNothingNewAlong) {
    SceneObject &dying = World.Root().Child("dying"), &other = World.Root().Child("other");
    Live(dying).OnDeath = [&] {
        EXPECT_THROW(dying.Child("child"), std::logic_error);
        EXPECT_THROW(Live(dying), std::logic_error);
        EXPECT_THROW(other.SetParent(dying), std::logic_error);
        EXPECT_THROW(dying.SetParent(other), std::logic_error);
    };
    dying.Destroy();
    World.RunFrames(1);
    EXPECT_EQ(World.Root().Children().size(), 1u);
}

TEST_F(LifeTest, AfterFrameHooksKeepTheirOrder) {
    std::vector<int> orders;
    const auto set = [&](auto &c) { c.Orders = &orders; };
    SceneObject &object = World.Root().Child("object");
    object.Add<Late<5>>(set);
    object.Add<Late<-5>>(set);
    World.RunFrames(1);
    object.Add<Late<1>>(set);
    orders.clear();
    World.RunFrames(1);
    EXPECT_THAT(orders, ElementsAre(-5, 1, 5));
}

TEST_F(LifeTest, AnErrorInOneHookStopsNothingElse) {
    struct Faulty : Component {
        void OnFrame() override { throw std::runtime_error("fault"); }
    };
    World.ErrorsExpected = true;
    World.Root().Add<Faulty>();
    static std::vector<int> orders;
    World.Root().Add<Late<0>>([&](auto &c) { c.Orders = &orders; });
    World.RunFrames(2);
    EXPECT_THAT(World.Errors, ElementsAre("fault", "fault"));
    EXPECT_EQ(orders.size(), 2u);
}

TEST_F(LifeTest, ChangingTheParentKeepsThePlaceThatWasAskedFor) {
    SceneObject &parent = World.Root().Child("parent"), &child = World.Root().Child("child");
    parent.Transform.SetPosition({10, 0, 0});
    parent.Transform.SetEulerAngles({0, 90, 0});
    parent.Transform.LocalScale = Vector3(2);
    child.Transform.SetPosition({1, 2, 3});
    child.SetParent(parent);
    EXPECT_NEAR(Length(child.Transform.Position() - Vector3(1, 2, 3)), 0, 1e-9);
    EXPECT_NEAR(Length(child.Transform.Scale() - Vector3(1)), 0, 1e-9);
    EXPECT_NEAR(Length(child.Transform.Forward() - Forward), 0, 1e-9);
    child.Transform.LocalPosition = {0, 0, 1};
    EXPECT_NEAR(Length(child.Transform.Position() - Vector3(12, 0, 0)), 0, 1e-9);
    child.SetParent(World.Root(), SceneObject::Keep::LocalPlace);
    EXPECT_EQ(child.Transform.Position(), Forward);
}
