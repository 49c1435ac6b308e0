#include "foundation/PersonName.h"
#include <gtest/gtest.h>
using Ordova::PersonName;

TEST(PersonNameTest, StandsInOneLine) {
    const std::string marks = "\u0301\u0301\u0301\u0301";
    const struct {
        std::string Typed, Shown;
    } cases[] = {{"José \U0001F600", "José \U0001F600"},
                 {" a\r\n\tb\u2028c ", "a b c"},
                 {"a\u202Eb\x07\u2066c\u00AD", "abc"}, // turned around, rung, hyphened
                 {"Z" + marks + marks + "algo", "Z" + marks + "algo"},
                 {"क्\u200Dष", "क्\u200Dष"},
                 {"\xff\xc3(", "("},
                 {std::string(1000, 'x'), std::string(200, 'x')},
                 {"\u200B\n", ""}};
    for (const auto &c : cases) EXPECT_EQ(PersonName(c.Typed), c.Shown) << c.Typed;
}
