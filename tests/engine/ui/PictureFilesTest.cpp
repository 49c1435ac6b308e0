#include "engine/ui/PictureFiles.h"
#include <gtest/gtest.h>

using Engine::Picture;

TEST(PictureFilesTest, LayOnePictureOverAnother) {
    const std::filesystem::path folder = testing::TempDir() + "/pictures";
    std::filesystem::create_directories(folder);
    Picture{2, 1, {100, 0, 0, 255, 100, 0, 0, 255}}.SavePng(folder / "below.png");
    Picture{2, 1, {0, 200, 0, 0, 0, 200, 0, 128}}.SavePng(folder / "above.png");
    Picture{1, 1, {0, 0, 0, 255}}.SavePng(folder / "small.png");
    Engine::PictureFiles files(folder);

    const auto both = files.Read("below.png+above.png");
    ASSERT_TRUE(both);
    EXPECT_EQ(both->Pixels, (std::vector<uint8_t>{100, 0, 0, 255, 50, 100, 0, 255}));
    EXPECT_FALSE(files.Read("below.png+small.png"));
    EXPECT_FALSE(files.Read("below.png+none.png"));
}
