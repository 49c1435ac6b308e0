#include "backend/TokenGenerator.h"
#include <gtest/gtest.h>
using OrdovaService::TokenGenerator;

TEST(TokenGenerator, MakesTheFingerprintsThatTheGameServerKnows) {
    const TokenGenerator generator("salt"); // the expected ones by sha1sum and its like
    EXPECT_EQ(generator.GenerateSha1("token"), "C3-5F-C9-E4-06-9C-DF-8B-FC-08-04-73-DD-68-52-CC-E0-CB-62-3B");
    EXPECT_EQ(generator.GenerateSha1("tok\u00e9"), generator.GenerateSha1("tok?"));
    EXPECT_EQ(generator.GenerateSha256("token").substr(0, 11), "3D-BA-B5-F3");
    EXPECT_EQ(generator.GenerateSha512("token").substr(0, 11), "9E-58-C2-EC");
    EXPECT_TRUE(TokenGenerator::VerifyMd5Hash("abc", "900150983CD24FB0D6963F7D28E17F72"));
    EXPECT_FALSE(TokenGenerator::VerifyMd5Hash("abd", "900150983CD24FB0D6963F7D28E17F72"));
}
