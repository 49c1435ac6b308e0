#include "engine/physics/PhysicsScene.h"
#include "support/TestWorld.h"
using namespace Engine;

namespace {
struct PhysicsSceneTest : testing::Test {
    TestWorld World;
    PhysicsScene Physics{World};

    PhysicsSceneTest() { Physics.Solver.Gravity = 170; }
    SphereBody &Ball(const char *name, Vector3 place, int layer = 9) {
        SceneObject &object = World.Root().Child(name);
        object.Transform.LocalPosition = place;
        object.Layer = layer;
        return object.Add<SphereBody>();
    }
    SceneObject &Solid(const char *name, StillGeometry shape) {
        SceneObject &object = World.Root().Child(name);
        object.Layer = 12;
        object.Add<SolidCollider>([&](SolidCollider &c) { c.Shape = std::move(shape); });
        return object;
    }
    void Cloth() {
        StillGeometry shape;
        shape.Floors.push_back({-50, 50, -50, 50, 0, 0.5, 0.2, 0.01, 0.01, Vector3(0), -1});
        Solid("cloth", shape);
    }
    static std::string Names(const std::vector<CastHit> &hits) {
        std::string names;
        for (const CastHit &hit : hits) names += hit.Object->Name + " ";
        return names;
    }
    void Steps(int n) {
        for (int i = 0; i < n; ++i) World.Frame(World::StepLength);
    }
};
} // namespace

TEST_F(PhysicsSceneTest, CastsGiveTheBallItselfThenTheRestByDistance) {
    Ball("far", {6, 0.5, 0});
    Ball("own", {0, 0.5, 0});
    Ball("frozen", {1, 0.5, 0});
    Ball("other layer", {3, 0.5, 0}, 8);
    StillGeometry wall;
    wall.Walls.push_back({{10, 0, -5}, {0, 0, 1}, {-1, 0, 0}, 10, 0.6, {}, -1});
    Solid("wall", wall);

    const auto mask = PhysicsScene::Layer(9) | PhysicsScene::Layer(12);
    const auto hits = Physics.SphereCast({0, 0.5, 0}, 0.5, {3, 0, 0}, 100, mask);
    ASSERT_EQ(Names(hits), "own frozen far wall ");
    EXPECT_EQ(hits[0].Distance, 0);
    EXPECT_EQ(hits[0].Point, Vector3(0));
    EXPECT_EQ(hits[0].Normal, Vector3(-1, 0, 0));
    EXPECT_GT(hits[1].Distance, 0); // touches, but lies ahead
    EXPECT_NEAR(hits[2].Distance, 5, 1e-9);
    EXPECT_NEAR(hits[3].Distance, 9.5, 1e-9);
    EXPECT_NEAR(Length(hits[3].Point - Vector3(10, 0.5, 0)), 0, 1e-9);

    EXPECT_EQ(Names(Physics.SphereCast({0, 0.5, 0}, 0.5, {-1, 0, 0}, 100, mask)),
              "own ");                                                                 // not the frozen one
    EXPECT_EQ(Names(Physics.RayCast({0, 0.5, 0}, {1, 0, 0}, 8, mask)), "frozen far "); // nor where it starts
    EXPECT_EQ(Names(Physics.SphereCast({6, 5, 0.9}, 0.5, {0, -1, 0}, 5, mask)), "far ");
    EXPECT_EQ(Physics.Overlap({6.9, 0.5, 0}, 0.5, mask).size(), 1u);
    EXPECT_TRUE(Physics.Overlap({7, 0.5, 0}, 0.5, mask).empty()); // touches only
}

TEST_F(PhysicsSceneTest, CastsMeetTurnedAndScaledBoxesWhereTheyAre) {
    SceneObject &object = World.Root().Child("box");
    object.Transform.LocalPosition = {10, 0, 0};
    object.Transform.LocalScale = Vector3(2);
    object.Transform.SetEulerAngles({0, 45, 0});
    object.Add<BoxCollider>([](BoxCollider &box) { box.Size = {1, 10, 1}; });
    const double edge = 10 - std::sqrt(2.); // its nearest edge points at the origin
    for (const double radius : {0., 0.5}) {
        const auto hits = Physics.SphereCast({0, 0, 0}, radius, {1, 0, 0}, 100);
        ASSERT_EQ(hits.size(), 1u);
        EXPECT_NEAR(hits[0].Distance, edge - radius, 1e-6);
        EXPECT_NEAR(hits[0].Point.x, edge, 1e-6);
    }
    // Beside the edge a sphere meets a side, at 45 degrees.
    const auto hits = Physics.SphereCast({0, 0, 1}, 0.5, {1, 0, 0}, 100);
    ASSERT_EQ(hits.size(), 1u);
    EXPECT_NEAR(hits[0].Normal.x, -std::sqrt(0.5), 1e-9);
    EXPECT_TRUE(Physics.SphereCast({0, 0, 2}, 0.5, {1, 0, 0}, 100).empty());
}

TEST_F(PhysicsSceneTest, TellsBothBallsOfATouchOnceAndKeepsWhatTheyAnswer) {
    Cloth();
    SphereBody &a = Ball("a", {0, 0.5, 0}), &b = Ball("b", {2, 0.5, 0});
    Steps(2);
    EXPECT_TRUE(a.IsSleeping());
    std::vector<std::string> told;
    a.ContactBegan.Add([&](const Contact &c) {
        told.push_back("a meets " + c.Other.Name);
        EXPECT_NEAR(c.Speed, 18.2, 0.1);
        EXPECT_NEAR(c.Normal.x, -1, 1e-9);
        EXPECT_NEAR(c.Point.x, 1.5, 1e-6);
    });
    b.ContactBegan.Add([&](const Contact &c) {
        told.push_back("b meets " + c.Other.Name);
        b.SetVelocity({0, 0, 7});
    });
    a.AddImpulse({20, 0, 0});
    EXPECT_FALSE(a.IsSleeping()); // at once
    while (told.empty()) Steps(1);
    EXPECT_EQ(b.Velocity(), Vector3(0, 0, 7));
    Steps(5000);
    EXPECT_EQ(told, (std::vector<std::string>{"a meets b", "b meets a"}));
    EXPECT_TRUE(a.IsSleeping() && b.IsSleeping());
}

TEST_F(PhysicsSceneTest, NothingMeetsAKinematicBodyAndTriggersTellOnce) {
    Cloth();
    SceneObject &box = World.Root().Child("box");
    box.Transform.LocalPosition = {10, 0, 0};
    box.Add<BoxCollider>([](BoxCollider &c) {
        c.Size = {4, 4, 4};
        c.IsTrigger = true;
    });
    SphereBody &a = Ball("a", {0, 0.5, 0}), &held = Ball("held", {4, 0.5, 0});
    held.SetKinematic(true);
    EXPECT_TRUE(held.IsSleeping());
    int entered = 0, contacts = 0;
    a.TriggerEntered.Add([&](SceneObject &trigger) { entered += &trigger == &box; });
    held.ContactBegan.Add([&](const Contact &) { ++contacts; });
    a.AddImpulse({40, 0, 0});
    Steps(2000);
    EXPECT_EQ(entered, 1);
    EXPECT_EQ(contacts, 0);
    EXPECT_GT(a.Object().Transform.Position().x, 12);

    // Put in the way and released, it is met again.
    held.Object().Transform.LocalPosition = {20, 0.5, 0};
    held.SetKinematic(false);
    a.SetVelocity({0, 0, 0});
    a.Object().Transform.LocalPosition = {15, 0.5, 0};
    a.AddImpulse({20, 0, 0});
    Steps(1000);
    EXPECT_EQ(contacts, 1);
}

TEST_F(PhysicsSceneTest, RollsWithoutSlippingAndTurnsTheObjectAlong) {
    Cloth();
    SphereBody &ball = Ball("ball", {0, 0.5, 0});
    ball.SetVelocity({0, 0, 5});
    ball.SetAngularVelocity({10, 0, 0}); // rolls forwards
    Steps(100);
    const double way = ball.Object().Transform.Position().z;
    const Vector3 top = ball.Object().Transform.LocalRotation * Up;
    EXPECT_NEAR(std::atan2(top.z, top.y), way / 0.5, 0.01); // the way over the radius
}

TEST_F(PhysicsSceneTest, GeometryCanBeSwitchedOffWhileBallsMove) {
    Cloth();
    StillGeometry wall;
    wall.Walls.push_back({{5, 0, -5}, {0, 0, 1}, {-1, 0, 0}, 10, 0.6, {0.8, 0}, -1});
    SceneObject &solid = Solid("wall", wall);
    SphereBody &ball = Ball("ball", {0, 0.5, 0});
    ball.SetVelocity({20, 0, 0});
    Steps(300);
    EXPECT_LT(ball.Velocity().x, 0);
    solid.SetActive(false);
    ball.SetVelocity({20, 0, 0});
    Steps(500);
    EXPECT_GT(ball.Object().Transform.Position().x, 6);
}

TEST_F(PhysicsSceneTest, AFailingHandlerKeepsNoContactFromTheOthers) {
    World.ErrorsExpected = true;
    SphereBody &a = Ball("a", {0, 0.5, 0}), &b = Ball("b", {2, 0.5, 0});
    int contacts = 0;
    a.ContactBegan.Add([](const Contact &) { throw std::runtime_error("handler"); });
    b.ContactBegan.Add([&](const Contact &) { ++contacts; });
    a.SetVelocity({30, 0, 0});
    Steps(100);
    EXPECT_EQ(contacts, 1);
    EXPECT_EQ(World.Errors.size(), 1u);
}

TEST_F(PhysicsSceneTest, BallsAtOneSpotStayCountable) {
    Cloth();
    SphereBody &striker = Ball("striker", {0, 0.5, 0}), &one = Ball("one", {3, 0.5, 0}),
               &same = Ball("same", {3, 0.5, 0});
    striker.SetVelocity({30, 0, 0});
    Steps(300);
    for (SphereBody *ball : {&striker, &one, &same})
        EXPECT_TRUE(std::isfinite(Length(ball->Object().Transform.Position())));
    EXPECT_GT(one.Object().Transform.Position().x, 3);
}
