#include "engine/platform/Screen.h"
#include <gtest/gtest.h>
using namespace Engine;
using Pace = Screen::Pace;

TEST(Screen, EveryDisplayGetsAboutSixtyPicturesASecond) {
    const struct {
        int Display, Usual, Half; // Hz; refreshes that each picture stays
    } cases[] = {{0, 1, 1},   {30, 1, 1},  {50, 1, 1},  {59, 1, 2},  {60, 1, 2},  {75, 1, 2},  {90, 1, 3},
                 {100, 1, 3}, {119, 2, 4}, {120, 2, 4}, {144, 2, 5}, {164, 3, 6}, {165, 3, 6}, {240, 4, 8}};
    for (const auto &[display, usual, half] : cases) {
        EXPECT_EQ(Screen::RefreshesAPicture(display, Pace::Usual), usual) << display;
        EXPECT_EQ(Screen::RefreshesAPicture(display, Pace::Half), half) << display;
        EXPECT_EQ(Screen::RefreshesAPicture(display, Pace::Free), 0) << display;
    }
}
