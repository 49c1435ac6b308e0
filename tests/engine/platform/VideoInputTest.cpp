#include "engine/platform/VideoInput.h"
#include <gtest/gtest.h>
using namespace Engine;

TEST(VideoInput, PicturesOfACameraThatLiesAreTurned) {
    const auto picture = [](int width, int height, const char *grays) {
        Picture made{width, height, {}};
        for (const char *gray = grays; *gray; ++gray)
            made.Pixels.insert(made.Pixels.end(), 4, uint8_t(*gray));
        return made;
    };
    const Picture upright = picture(3, 2,
                                    "abc"
                                    "def");
    struct Case {
        int Degrees;
        Picture Turned;
    };
    for (const Case &c :
         {Case{0, upright}, Case{90, picture(2, 3, "cfbead")}, Case{180, picture(3, 2, "fedcba")},
          Case{270, picture(2, 3, "daebfc")}, Case{-90, picture(2, 3, "daebfc")}}) {
        const Picture turned = Turned(upright, c.Degrees);
        EXPECT_EQ(turned.Width, c.Turned.Width) << c.Degrees;
        EXPECT_EQ(turned.Pixels, c.Turned.Pixels) << c.Degrees;
    }
}
