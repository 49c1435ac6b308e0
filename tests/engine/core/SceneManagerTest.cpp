#include "support/TestWorld.h"
#include <gmock/gmock.h>
using namespace Engine;
using testing::ElementsAre;

TEST(SceneManager, LoadsAtTheEndOfAFrame) {
    TestWorld world;
    std::vector<std::string> lines;
    world.Scenes.SceneLoaded.Add([&](const std::string &name) { lines.push_back("+" + name); });
    world.Scenes.SceneUnloaded.Add([&](const std::string &name) { lines.push_back("-" + name); });
    for (const char *name : {"lobby", "match", "cue"})
        world.Scenes.Register(name, [name](SceneObject &root) { root.Child(std::string("in ") + name); });
    world.Root().Child("survivor");

    const auto lobby = world.Scenes.Load("lobby");
    EXPECT_FALSE(lobby->Done);
    world.RunFrames(1);
    EXPECT_TRUE(lobby->Done);
    world.Scenes.Load("cue", SceneManager::LoadMode::Additive);
    world.RunFrames(1);
    EXPECT_TRUE(world.Root().FindObject("in lobby") && world.Root().FindObject("in cue"));
    EXPECT_EQ(world.Scenes.ActiveScene(), "lobby");

    Ref<SceneObject> old = world.Root().FindObject("in lobby");
    world.Scenes.ReloadActive();
    world.RunFrames(1);
    EXPECT_FALSE(old);
    EXPECT_TRUE(world.Root().FindObject("in lobby"));
    world.Scenes.Load("match");
    world.Scenes.Unload("match"); // overtakes its load
    world.RunFrames(1);
    EXPECT_THAT(lines,
                ElementsAre("+lobby", "+cue", "-cue", "-lobby", "+lobby", "-lobby", "+match", "-match"));
    EXPECT_EQ(world.Root().Children().size(), 1u);
    EXPECT_FALSE(world.Scenes.CanLoad("nowhere"));
    EXPECT_THROW(world.Scenes.Load("nowhere"), std::invalid_argument);
}
