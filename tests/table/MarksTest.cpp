#include "engine/render/ContactShadow.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SphereRenderer.h"
#include "table/CaromBallTrace.h"
#include "table/MatchTable.h"
#include "table/ShadowCaster.h"
#include "table/SynchronizedAimLine.h"
#include "table/SynchronizedCollisionMarker.h"
#include "table/SynchronizedRenderObject.h"
#include "table/TableGeometry.h"
#include "table/V2AimHelper.h"
#include "table/V2BallIndicatorController.h"
#include "table/V2CaromBall.h"
#include "table/look/TableLook.h"

using namespace Engine;
using namespace Ordova;

TEST(BallIndicators, ShowAsManyRingsAsThereAreAndPulse) {
    TestWorld world;
    auto &rings = BuildBallIndicators(world.Root(), GameType::Snooker, 2);
    std::vector<std::string> log;
    const LogSink before = SetLogSink([&](LogKind, std::string_view text) { log.emplace_back(text); });
    const auto shown = [&] {
        return std::ranges::count_if(rings.BallIndicators, [](auto &ring) { return ring->IsEnabled(); });
    };
    EXPECT_EQ(shown(), 0);
    rings.EnableIndicator({1, 9, 2}, 0.05);
    EXPECT_EQ(shown(), 1);
    const Vector3 place = rings.BallIndicators[0]->transform().Position();
    EXPECT_LT(Length(place - Vector3(1, 0.005, 2)), 1e-9);
    rings.EnableIndicators({{0, 0, 0}, {1, 0, 0}, {2, 0, 0}}, 0.05);
    EXPECT_EQ(shown(), 2);
    EXPECT_EQ(log.size(), 1u);
    rings.EnableIndicator({0, 0, 0}, 0.05);
    EXPECT_EQ(log.size(), 2u);
    SetLogSink(before);

    auto &material = *rings.BallIndicators[0]->gameObject().Find<MeshRenderer>()->Material;
    double low = 1, high = 0;
    for (int i = 0; i < 120; ++i) {
        world.RunFrames(1);
        const double alpha = material.Vector("_TintColor").a;
        low = std::min(low, alpha);
        high = std::max(high, alpha);
    }
    EXPECT_NEAR(low, 0.1, 0.02);
    EXPECT_NEAR(high, 0.7, 0.02);
    rings.DisableIndicators();
    EXPECT_EQ(shown(), 0);
}

TEST(BallShadow, LiesBelowTheBallAndFadesWithItsHeight) {
    MatchTable table(GameType::Snooker);
    SceneObject &drawn = table.Ball("BlueBall").Find<V2Ball>()->RenderedBall->gameObject();
    auto &caster = *drawn.Find<ShadowCaster>();
    drawn.Find<SynchronizedRenderObject>()->IsSynchronizing = false; // the test moves it
    ContactShadow *shadow = nullptr;
    std::vector<ContactShadow *> shadows;
    table.Root().FindAll(shadows);
    const auto at = [&](Vector3 place) {
        drawn.Transform.SetPosition(place);
        table.RunFrames(1);
        for (ContactShadow *s : shadows)
            if (Length((s->Object().Transform.Position() - place) * Vector3(1, 0, 1)) < 1e-6) shadow = s;
        return shadow && shadow->Live() ? shadow->Strength : -1;
    };
    const TableGeometry &geometry = TableGeometry::Of(GameType::Snooker);
    const double radius = geometry.BallRadius * geometry.RenderScale;
    EXPECT_NEAR(at({0.3, radius, 0.2}), 1, 0.01);
    ASSERT_TRUE(shadow);
    EXPECT_NEAR(shadow->Radius * shadow->Object().Transform.Scale().x, radius, 1e-9);
    EXPECT_LT(at({0.3, 0.5, 0.2}), 0.7);
    EXPECT_NEAR(at({0.3, 1.5, 0.2}), 0, 1e-9);
    EXPECT_EQ(at({3, radius, 0.2}), -1); // beside the table
    EXPECT_EQ(at({0.3, -0.1, 0.2}), -1); // below it
    caster.DisableShadow();
    EXPECT_EQ(at({0.3, radius, 0.2}), -1);
    caster.EnableShadow();
    EXPECT_NEAR(at({0.3, radius, 0.2}), 1, 0.01);
    table.Ball("BlueBall").Find<V2Ball>()->SetState(BallState::Out);
    EXPECT_EQ(at({0.3, radius, 0.2}), -1); // taken into the hand, and not away yet
}

TEST(AimLine, GrowsWithTheCueAndEndsAtTheBorder) {
    MatchTable table(GameType::EightBall);
    SynchronizedAimLine &line = *table.Cue().AimHelperLine->AimLine;
    const auto length = [&](int stat, Vector3 from, Vector3 direction = {1, 0, 0}) {
        line.UpdateHelperStat(stat);
        line.Draw(from, direction, 0.25);
        return Length(line.Line->Points[1] - line.Line->Points[0]) / table.Match->RenderScaleMultiplier();
    };
    const Vector3 middle{0, 0.495, 5};
    EXPECT_NEAR(length(10, middle), 12.94, 1e-9);
    EXPECT_NEAR(length(5, middle), 6.38, 1e-9);
    EXPECT_EQ(length(0, middle), length(1, middle));
    const double thin = line.Line->StartWidth;
    length(10, middle);
    EXPECT_GT(line.Line->StartWidth, 3 * thin);
    EXPECT_NEAR(length(10, {20, 0.495, 5}), 2 + 1.5, 1e-6); // the nose is 2 away
    EXPECT_GT(length(1, {21.9, 0.495, 5}), 0.49);
    EXPECT_NEAR(length(10, {-18, 0.495, 0}), 12.94, 1e-9);
    EXPECT_NEAR(length(10, {0, 0.495, 8}, {0, 0, 1}), 4 + 1.5, 0.2); // into the side pocket
}

TEST(GhostBall, IsTheCueBallAndSaysWhetherTheContactIsAllowed) {
    MatchTable table(GameType::EightBall);
    SynchronizedCollisionMarker &marker = *table.Cue().AimHelperLine->Marker;
    SceneObject &drawn = marker.RenderedMarker->gameObject();
    const SceneObject &sign = *drawn.Children().front();
    const SphereRenderer &ball = *drawn.Children().back()->Find<SphereRenderer>();
    auto &look = *ball.Material;
    SceneObject &cueBall = table.Ball("BallWhite").Find<V2Ball>()->RenderedBall->gameObject();
    cueBall.Transform.LocalRotation = FromEuler({20, 30, 40});
    marker.Draw({1, 0.5, 2}, cueBall, false);
    EXPECT_TRUE(drawn.Active() && sign.Active());
    EXPECT_EQ(look.Vector("_Color"), marker.DisabledColor);
    marker.Draw({1, 0.5, 2}, cueBall, true);
    EXPECT_TRUE(drawn.Active() && !sign.Active());
    EXPECT_EQ(look.Vector("_Color"), marker.EnabledColor);
    EXPECT_EQ(ball.Color, cueBall.Find<SphereRenderer>()->Color);
    EXPECT_LT(Angle(ball.Object().Transform.Forward(), cueBall.Transform.Forward()), 1e-6); // turns with it
    marker.DisableRenderers();
    EXPECT_FALSE(drawn.Active());
}

TEST(CaromTrace, MarksWhereTheShotBeganAndWhomItMetFirst) {
    MatchTable table(GameType::Carom);
    CaromBallTrace &trace = *table.Match->BallTrace;
    using Type = OrdovaNetwork::CaromBallType;
    table.Place("BallWhite", 0, 0);
    table.Place("BallRed", 8, 0);
    const double scale = table.Match->RenderScaleMultiplier();
    table.Match->HitCueBall({{1, 0, 0}, {0, 0, 0}, 60});
    table.Run(0.5);
    for (auto [type, x] : {std::pair{Type::White, 0.}, {Type::Red, 8.}}) {
        const SceneObject *ghost = trace.GetGhostBall(type);
        ASSERT_TRUE(ghost && ghost->Active());
        EXPECT_NEAR(ghost->Transform.Position().x, x * scale, 0.02);
    }
    EXPECT_FALSE(trace.GetGhostBall(Type::Yellow)->Active());
    EXPECT_EQ(trace.GetGhostBall(Type::None), nullptr);
    const auto &trail =
        *table.Ball("BallWhite").Find<V2Ball>()->RenderedBall->Object().FindBelow<TrailRenderer>();
    EXPECT_GT(trail.Points.size(), 10u);

    trace.ActivateGhostBall(table.Ball("BallRed"), {1, 0, 1}); // a second contact changes nothing
    EXPECT_NEAR(trace.GetGhostBall(Type::Red)->Transform.Position().x, 8 * scale, 0.02);
    trace.DisableBallTrace();
    EXPECT_FALSE(trace.GetGhostBall(Type::White)->Active());
    EXPECT_TRUE(trail.Points.empty());

    // The trail turns at the cushion, however fast the ball is.
    trace.EnableBallTrace(*table.Cue().TheCueBall);
    table.Place("BallWhite", 20, 5);
    EXPECT_LE(trail.Points.size(), 1u); // it was put there
    table.Match->HitCueBall({glm::normalize(Vector3(1, 0, 0.2)), {0, 0, 0}, 200});
    table.Run(0.2);
    const TableGeometry &geometry = TableGeometry::Of(GameType::Carom);
    double farthest = 0;
    for (const Vector3 &place : trail.Points) farthest = std::max(farthest, place.x);
    EXPECT_NEAR(farthest, (geometry.Length / 2 - geometry.BallRadius) * scale, 1e-5);
}
