#include "foundation/WordFilter.h"
#include "foundation/Localization.h"
#include "support/TestWorld.h"
#include <gtest/gtest.h>

TEST(FilterBadWords, StarsTakeThePlaceOfRudeWordsOnly) {
    const std::pair<const char *, const char *> cases[] = {
        {"Nice shot!", "Nice shot!"},
        {"SHIT, again", "****, again"},
        {"you bitches", "you *******"},
        {"cocktail in Scunthorpe", "cocktail in Scunthorpe"}, // innocent
        {"Siktir git", "****** git"},
        {"SİKTİR GİT", "****** GİT"},
        {"야 씨발아", "야 ***"},
        {"\xff\xfe?", "\xff\xfe?"}, // no text at all
        {"", ""}};
    for (const auto &[text, clean] : cases) EXPECT_EQ(Ordova::FilterBadWords(text), clean);
}

// Whoever writes it may still not write the others.
TEST(FilterBadWords, SomeWordsAreRudeInOneLanguageOnly) {
    EXPECT_EQ(Ordova::FilterBadWords("topa, shit"), "topa, ****");
    TestWorld world;
    auto &texts = world.Root().Add<Ordova::Localization>();
    texts.Load({"Italian", "ID_Ok = Va bene"}, true);
    EXPECT_EQ(Ordova::FilterBadWords("topa, shit"), "****, ****");
}
