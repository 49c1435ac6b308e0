#include "table/SnookerSpots.h"
#include <gtest/gtest.h>
using namespace Ordova;
using Engine::Vector3;

namespace {
constexpr double R = 0.5, Top = 34;
const Vector3 Yellow{-20, R, -5.5}, Green{-20, R, 5.5}, Brown{-20, R, 0}, Blue{0, R, 0}, Pink{17, R, 0},
    Black{27.8, R, 0};

// Where the balls of these values go when they come back at once.
std::vector<Vector3> Back(std::vector<int> values, std::vector<Vector3> lying) {
    std::vector<SnookerSpots::Colour> colours{{2, Yellow}, {3, Green}, {4, Brown},
                                              {5, Blue},   {6, Pink},  {7, Black}};
    for (const int value : values) colours[size_t(value) - 2].IsDue = true;
    const auto places = SnookerSpots{R, Top}.Assign(colours, lying);
    std::vector<Vector3> asked;
    for (const int value : values) asked.push_back(places[size_t(value) - 2]);
    return asked;
}
} // namespace

TEST(SnookerSpots, GoToTheHighestFreeSpotWhenTheirOwnIsTaken) {
    EXPECT_EQ(Back({6}, {}), std::vector{Pink});
    EXPECT_EQ(Back({6}, {Pink + Vector3(0.9, 0, 0)}), std::vector{Black});
    EXPECT_EQ(Back({6}, {Pink, Black}), std::vector{Blue});
}
TEST(SnookerSpots, CountEachOther) {
    // Yellow's spot is covered; black goes home first, so that pink's spot is the highest free one.
    EXPECT_EQ(Back({2, 7}, {Yellow}), (std::vector{Pink, Black}));
    // Both displaced: the more valuable one chooses first.
    EXPECT_EQ(Back({2, 7}, {Yellow, Black}), (std::vector{Blue, Pink}));
}
TEST(SnookerSpots, LieCloseToTheirOwnTowardsTheTopCushionWhenAllAreTaken) {
    const std::vector<Vector3> all{Yellow, Green, Brown, Blue, Pink, Black};
    const Vector3 blue = Back({5}, all)[0];
    EXPECT_EQ(blue.z, 0);
    EXPECT_GE(blue.x, 1);
    EXPECT_LT(blue.x, 1.05);
    // No room up to the cushion: away from it.
    std::vector<Vector3> wall = all;
    for (double x = 28.8; x < Top; x += 0.95) wall.push_back({x, R, 0});
    const Vector3 black = Back({7}, wall)[0];
    EXPECT_LT(black.x, 27);
    EXPECT_GT(black.x, 26.7);
}
