#include "engine/render/DetailLevels.h"
#include "engine/render/MeshRenderer.h"
#include "table/MatchTable.h"
#include "table/SynchronizedRenderObject.h"
#include "table/V2Instantiator.h"
using namespace Ordova;
using Engine::Vector3;

TEST(SynchronizedRenderObject, CopiesItsSourceAsItsModeSays) {
    using Mode = SynchronizedRenderObject::SynchronizationMode;
    struct Case {
        Mode How;
        Vector3 Position, Scale; // of the drawn object, in the world
    };
    const Vector3 place{1, 0.5, -3};
    for (const Case &c : {Case{Mode::ScaleFromParent, place + Vector3(10, 0, 0), {2, 2, 2}},
                          Case{Mode::World, place * 2., {4, 4, 4}}, Case{Mode::Camera, place * 2., {1, 1, 1}},
                          Case{Mode::Ball, place * 2. + Vector3(10, 0, 0), {1, 1, 1}}}) {
        TestWorld world;
        Engine::SceneObject &source = world.Root().Child("source"), &parent = world.Root().Child("parent");
        source.Transform.LocalPosition = place;
        source.Transform.LocalScale = Vector3(2);
        parent.Transform.LocalPosition = {10, 0, 0};
        auto &drawn = parent.Child("drawn").Add<SynchronizedRenderObject>();
        drawn.Initialize(source, c.How, 2);
        world.RunFrames(1);
        EXPECT_EQ(drawn.transform().Position(), c.Position) << int(c.How);
        EXPECT_EQ(drawn.transform().LocalScale, c.Scale) << int(c.How);
        source.Transform.LocalPosition = Vector3(0);
        EXPECT_NE(drawn.GetUpdatedPosition(), c.Position); // within the frame
    }
}

TEST(Table, IsDrawnCoarselyFromAboveOnly) {
    MatchTable table(GameType::Snooker);
    auto &levels = *table.Match->TableInstantiator->SelectedTable->FindBelow<Engine::DetailLevels>();
    table.Cameras().SetAimCameraType(V2CameraType::FixedCueCam);
    table.RunFrames(2);
    EXPECT_EQ(levels.Level(), 0);
    table.Cameras().SetAimCameraType(V2CameraType::TopCam);
    table.RunFrames(2);
    EXPECT_EQ(levels.Level(), 1);
}

TEST(Lamp, FadesWhileACameraOfThePlayerLooksThroughIt) {
    MatchTable table(GameType::Carom);
    auto &lamp = *table.Root().FindObject("TableLamp")->Find<Engine::MeshRenderer>();
    table.Cameras().SetAimCameraType(V2CameraType::FixedCueCam);
    table.Run(1);
    EXPECT_TRUE(lamp.Visible);
    EXPECT_EQ(lamp.Material->Mixing, Engine::Material::Blending::Opaque);
    table.Cameras().SetAimCameraType(V2CameraType::TopCam);
    table.Run(0.25);
    EXPECT_EQ(lamp.Material->Mixing, Engine::Material::Blending::Blend);
    table.Run(0.5);
    EXPECT_FALSE(lamp.Visible);
}
