#include "foundation/Localization.h"
#include "engine/core/Log.h"
#include "foundation/FormatText.h"
#include "support/TestWorld.h"
#include <gmock/gmock.h>
using namespace Ordova;
using testing::ElementsAre;
using testing::HasSubstr;
using enum GuiLocalize::CaseType;

namespace {
struct LocalizationTest : testing::Test {
    TestWorld World;
    std::vector<std::string> Warnings;
    Engine::LogSink Before =
        Engine::SetLogSink([this](auto, std::string_view m) { Warnings.emplace_back(m); });
    ~LocalizationTest() override { Engine::SetLogSink(Before); }

    Localization &Make(std::vector<Localization::TextAsset> languages) {
        return World.Root().Child("texts").Add<Localization>([&](auto &l) { l.languages = languages; });
    }
};
} // namespace

TEST_F(LocalizationTest, ReadsLinesAndSkipsWhatItCannotRead) {
    const auto table = Localization::Read({"Test", "\xEF\xBB\xBF"
                                                   "// a comment = no text\r\n"
                                                   "ID_Ok = OK\r\n\r\n"
                                                   "  ID_Two=First\\nSecond \\x = y\n"
                                                   "nonsense\n"
                                                   "ID_Bad = \xff\xfe\n"
                                                   "   \n"
                                                   "\tID_Ok = Fine"});
    EXPECT_THAT(table, testing::UnorderedElementsAre(testing::Pair("ID_Ok", "Fine"),
                                                     testing::Pair("ID_Two", "First\nSecond \\x = y")));
    EXPECT_THAT(Warnings, ElementsAre(AllOf(HasSubstr("Test"), HasSubstr("nonsense"))));
}

TEST_F(LocalizationTest, FindsTexts) {
    EXPECT_EQ(Localization::Localize(" ID_A "), " ID_A ") << "without an instance";
    auto &texts = Make({{"English", "ID_A = a\nID_B = b\nID_B Mobile = small b"}});
    EXPECT_EQ(Localization::Instance(), &texts);
    EXPECT_EQ(Localization::Localize(" ID_A "), "a");
    EXPECT_EQ(Localization::Localize("ID_A", AllUpper), "A");
    EXPECT_EQ(Localization::Localize("ID_B"), "small b");
    EXPECT_EQ(Localization::Localize("ID_Missing"), "ID_Missing");
}

TEST_F(LocalizationTest, WhatALanguageLacksIsShownInEnglish) {
    auto &texts = Make({{"English", "ID_A = a\nID_B = b\nID_B Mobile = small b"}, {"Turkish", "ID_B = be"}});
    texts.SetCurrentLanguage("Turkish");
    EXPECT_EQ(Localization::Localize("ID_A"), "a");
    EXPECT_EQ(Localization::Localize("ID_B"), "be");
    EXPECT_EQ(Localization::Localize("ID_C"), "ID_C");
}

TEST_F(LocalizationTest, ChangesLanguageWhileTheGameRuns) {
    auto &texts =
        Make({{"English", "ID_A = istanbul"}, {"Turkish", "ID_A = istanbul"}, {"Korean", "damaged"}});
    std::vector<std::string> shown;
    auto &listener = World.Root().Child("screen").Add<Engine::Component>();
    Localization::OnLocalizeChanged.Add(listener,
                                        [&] { shown.push_back(Localization::Localize("ID_A", AllUpper)); });
    texts.SetCurrentLanguage("Turkish");
    texts.SetCurrentLanguage("Turkish");
    texts.SetCurrentLanguage("English");
    EXPECT_THAT(shown, ElementsAre("İSTANBUL", "ISTANBUL"));

    // What can't be had or read changes nothing, rather than turning every text into its key.
    for (const char *language : {"Korean", "German", ""}) {
        texts.SetCurrentLanguage(language);
        EXPECT_EQ(Localization::Localize("ID_A"), "istanbul");
        EXPECT_EQ(texts.CurrentLanguage(), "English");
    }
    EXPECT_EQ(shown.size(), 2);
    EXPECT_THAT(Warnings, testing::Contains("WARNING: Language not found: German"));
}

TEST_F(LocalizationTest, ThereIsOneOfIt) {
    auto &first = Make({{"English", "ID_A = first"}});
    Make({{"English", "ID_A = second"}});
    World.RunFrames(1);
    EXPECT_EQ(Localization::Instance(), &first);
    EXPECT_EQ(Localization::Localize("ID_A"), "first");
    first.Object().Destroy();
    World.RunFrames(1);
    EXPECT_FALSE(Localization::isActive());
}

TEST_F(LocalizationTest, CasesFollowTheLanguage) {
    Make({{"Turkish", "ID_A = a"}});
    EXPECT_EQ(GuiLocalize::ProcessCaseType("ışık izi", AllUpper), "IŞIK İZİ");
    EXPECT_EQ(GuiLocalize::ProcessCaseType("IŞIK", AllLower), "ışık");
    EXPECT_EQ(GuiLocalize::ProcessCaseType("iyi Oyun", TitleCase), "İyi Oyun");
    EXPECT_EQ(GuiLocalize::ProcessCaseType("", TitleCase), "");
    EXPECT_EQ(Localization::GetCountryCodeFromLanguage("Portuguese"), "pt-PT");
    EXPECT_EQ(GuiLocalize::GetCultureInfo("Portuguese"), "pt-BR");
    EXPECT_EQ(GuiLocalize::GetCultureInfo("Klingon"), "");
}

TEST_F(LocalizationTest, FillsPlaces) {
    Make({{"Turkish", "ID_A = a"}});
    EXPECT_EQ(FormatText("{1} pots the {0}", "8-ball", std::string("Ada")), "Ada pots the 8-ball");
    EXPECT_EQ(FormatText("{0:00}:{1:00}:{2:00}", 49, 0, 5), "49:00:05");
    EXPECT_EQ(FormatText("{0} {0:n0} {0:n2}", 1234567.5), "1234567,5 1.234.568 1.234.567,50");
    EXPECT_EQ(FormatText("{0}", 3.0), "3");
    EXPECT_EQ(FormatText("{0}: 5", "علي"), "\u2068علي\u2069: 5"); // the 5 stays behind it
    EXPECT_EQ(FormatText("{0}", "{1}", "no second pass"), "{1}");
    for (const char *unclear : {"{1}", "{x}", "{", "}", "{}", "{0", "{0:zz}", "a { b } c"})
        EXPECT_EQ(FormatText(unclear, 1), unclear);
}
