#include "foundation/Phrases.h"
#include <gtest/gtest.h>

TEST(PhrasesTest, FiguresAreWrittenAsNumbersUnlessTheyAreSomethingElse) {
    const struct {
        std::string Sent, Shown;
    } cases[] = {{"123450", "123,450"}, {"1234 h", "1,234 h"}, {"66.666 %", "66.67 %"},
                 {"5000%", "5,000%"},   {"05:32", "05:32"},    {"2026-12-24", "2026-12-24"}};
    for (const auto &[sent, shown] : cases) EXPECT_EQ(Ordova::Figure(sent), shown);
}
