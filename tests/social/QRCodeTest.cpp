#include "social/QRCode.h"
#include <gtest/gtest.h>

using namespace Ordova;

TEST(QRCodeTest, IsReadWhicheverOfItsColoursIsTheLighterOne) {
    Engine::Picture code = *QRCode::Encode("a friend");
    EXPECT_EQ(QRCode::Decode(code), "a friend");
    for (size_t i = 0; i < code.Pixels.size(); i += 4) {
        const uint8_t light = code.Pixels[i + 3]; // it is dark where it isn't clear
        for (const size_t channel : {i, i + 1, i + 2}) code.Pixels[channel] = light;
        code.Pixels[i + 3] = 255;
    }
    EXPECT_EQ(QRCode::Decode(code), "a friend");
}
