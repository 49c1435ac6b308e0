#include "engine/storage/Digest.h"
#include <gtest/gtest.h>
using namespace Engine;

TEST(Digest, GivesThePublishedValues) {
    EXPECT_EQ(Hex(Md5("message digest")), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(Hex(HmacSha256("Jefe", "what do ya want for nothing?")),
              "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
}

TEST(Digest, Base64GoesBothWays) {
    for (const auto &[bytes, text] :
         {std::pair("", ""), {"f", "Zg=="}, {"fo", "Zm8="}, {"foobar", "Zm9vYmFy"}}) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    const std::string zeros("\0\0\xff", 3);
    EXPECT_EQ(FromBase64(ToBase64(zeros)), zeros);
    for (const char *wrong : {"Zg=", "Zg", "Z!==", "====", "Zg==Zg=="})
        EXPECT_FALSE(FromBase64(wrong)) << wrong;
}
