#include "engine/ui/Text.h"
#include "engine/ui/DrawList.h"
#include "engine/ui/Fonts.h"
#include "support/TestInterface.h"
#include <gmock/gmock.h>

using namespace Engine;

static TextLayout LayOut(const std::string &text, double width = 0, int lines = 1, bool rich = false,
                         bool capitals = false, const char *locale = "en-US") {
    TextLayout::Request request;
    request.Size = 20;
    request.Width = width;
    request.Lines = lines;
    request.Rich = rich;
    request.Capitals = capitals;
    request.Locale = locale;
    return TextLayout(text, request);
}
static std::vector<uint32_t> Glyphs(const TextLayout &layout) {
    std::vector<uint32_t> ids;
    for (auto &line : layout.Lines)
        for (auto &glyph : line.Glyphs) ids.push_back(glyph.Face << 20 | glyph.Id);
    return ids;
}

TEST(TextLayout, ShapesEveryScriptOfTheGame) {
    for (const char *text : {"Türkçe ĞİŞ", "การตั้งค่า", "한국어 설정", "Português", "Ελλάδα Ж"})
        for (uint32_t glyph : Glyphs(LayOut(text))) EXPECT_NE(glyph & 0xfffff, 0u) << text; // 0: a box
    // Thai vowels stand over their letters and take no room.
    EXPECT_LT(LayOut("ตั้ง").Width, LayOut("ต").Width + LayOut("ง").Width + 1);
}

TEST(TextLayout, EveryScriptIsWrittenInOneFontInItsDirection) {
    for (const char *name : {"محمد بن عبد الله", "שלום כהן", "नमस्ते क्षत्रिय", "王小明 さくら"}) {
        const auto glyphs = LayOut(name).Lines[0].Glyphs;
        for (const auto &glyph : glyphs) {
            EXPECT_EQ(glyph.Face, glyphs[0].Face) << name;
            EXPECT_NE(glyph.Id, 0u) << name;
        }
    }
    EXPECT_LT(LayOut("محمد").Width, LayOut("م ح م د").Width * 0.9); // joined
    const auto first = [](const char *text) { return LayOut(text).Lines[0].Glyphs[0].Id; };
    EXPECT_EQ(first("אב"), first("ב"));
    EXPECT_EQ(first("a אב"), first("a"));
    // What is too long ends in dots where it is read last: on the left.
    const TextLayout cut = LayOut("שלום כהן שלום כהן", 100);
    EXPECT_EQ(cut.Lines[0].Glyphs[0].Id, LayOut("…").Lines[0].Glyphs[0].Id);
    EXPECT_LE(cut.Width, 100);
    // Signs that no font has are left out, and what only changes the sign before it.
    EXPECT_EQ(Glyphs(LayOut("a\U0001FAFFb\u0007")), Glyphs(LayOut("ab")));
    EXPECT_EQ(Glyphs(LayOut("👍🏽1️⃣")), Glyphs(LayOut("👍1️")));
    for (const char *sign : {"👍", "🎉", "👨‍👩‍👧", "🇩🇪"})
        EXPECT_GT(LayOut(sign).Width, 0) << sign;
}

TEST(TextLayout, BreaksLinesWhereTheLanguageDoes) {
    auto count = [](const char *text, double width, const char *locale = "en-US") {
        const TextLayout layout = LayOut(text, width, 9, false, false, locale);
        EXPECT_LE(layout.Width, width + 0.5) << text;
        return layout.Lines.size();
    };
    const char *english = "Touch both other balls with yours", *thai = "แตะลูกอื่นทั้งสองลูกด้วยลูกของคุณ";
    EXPECT_EQ(count(english, 1000), 1u);
    EXPECT_EQ(count(english, 200), 2u);
    EXPECT_GE(count(thai, 150, "th-TH"), 2u); // it has no blanks
    const TextLayout korean = LayOut("테이블 돌아옵니다", 110, 9, false, false, "ko-KR");
    EXPECT_LE(korean.Lines.at(0).Glyphs.size(), 4u); // its words stay whole
    EXPECT_EQ(LayOut("one\ntwo").Lines.size(), 2u);  // breaks in the text hold in any label
    EXPECT_EQ(LayOut("unbreakableunbreakable", 100, 9).Lines.size(), 3u);
}

TEST(TextLayout, EndsInDotsWhereThereIsMore) {
    const TextLayout cut = LayOut("a text that is far too long", 100);
    EXPECT_TRUE(cut.Cut);
    EXPECT_LE(cut.Width, 100);
    EXPECT_EQ(Glyphs(cut).back(), Glyphs(LayOut("…")).back());
    EXPECT_TRUE(LayOut("a text that is far too long", 100, 2).Cut);
    EXPECT_FALSE(LayOut("short", 100).Cut);
}

TEST(TextLayout, CapitalsFollowTheLanguage) {
    EXPECT_EQ(Glyphs(LayOut("istanbul ışık", 0, 1, false, true, "tr-TR")), Glyphs(LayOut("İSTANBUL IŞIK")));
    EXPECT_EQ(Glyphs(LayOut("istanbul", 0, 1, false, true)), Glyphs(LayOut("ISTANBUL")));
}

TEST(TextLayout, ReadsTagsUnlessTheyAreEscaped) {
    const TextLayout rich = LayOut("a<color=#FF0000>b<color='yellow'>c</color>d</color>e", 0, 1, true);
    const auto &glyphs = rich.Lines[0].Glyphs;
    ASSERT_EQ(glyphs.size(), 5u);
    EXPECT_EQ(glyphs[0].Ink, Transparent);
    EXPECT_EQ(glyphs[1].Ink, Color::Rgb(0xff0000));
    EXPECT_EQ(glyphs[2].Ink, Color::Rgb(0xf0c648));
    EXPECT_EQ(glyphs[3].Ink, Color::Rgb(0xff0000));
    EXPECT_EQ(glyphs[4].Ink, Transparent);
    EXPECT_GT(LayOut("<b>word</b>", 0, 1, true).Width, LayOut("word").Width);
    // Whatever a player writes shows as it stands, and colours nothing behind it.
    for (const char *written :
         {"<color=#FF0000>x", "</color>", "a\\<b>", "<b", "x > y < z", "<size=99>", "<color=none>"}) {
        const TextLayout shown = LayOut("<color=#00FF00>" + Text::Escape(written) + "</color>!", 0, 1, true);
        EXPECT_EQ(Glyphs(shown), Glyphs(LayOut(written + std::string("!")))) << written;
        EXPECT_EQ(shown.Lines[0].Glyphs[0].Ink, Color::Rgb(0x00ff00)) << written;
        EXPECT_EQ(shown.Lines[0].Glyphs.back().Ink, Transparent) << written;
    }
}

TEST(Text, KeysFollowTheLanguage) {
    TestLayouts layouts;
    layouts.Write("page", "screen\n  text#Title ID_Play\n");
    TestInterface ui(layouts.Folder);
    std::string language = "en";
    ui.Interface.Translate = [&](const std::string &key) { return key + " " + language; };
    auto page = ui.Library.Build("page", ui.Canvas.Object());
    auto &title = dynamic_cast<Text &>(*page.Named["Title"]);
    EXPECT_EQ(title.Shown(), "ID_Play en");
    page.Root.Object().SetActive(false); // hidden screens learn the new language too
    language = "tr";
    ui.Interface.RefreshTexts();
    EXPECT_EQ(title.Shown(), "ID_Play tr");
    const auto shown = [&](int64_t number) { return std::to_string(number) + " chips"; };
    title.CountTo(100, 1, shown); // the first one is there at once
    EXPECT_EQ(title.Shown(), "100 chips");
    title.CountTo(300, 1, shown);
    ui.Run(0.3);
    EXPECT_GT(title.Shown(), "101 chips");
    EXPECT_LT(title.Shown(), "299 chips");
    ui.Run(1);
    EXPECT_EQ(title.Shown(), "300 chips");
    title.CountTo(900, 1);
    title.SetText("written by code");
    ui.Run(1);
    ui.Interface.RefreshTexts();
    EXPECT_EQ(title.Shown(), "written by code");
}

TEST(GlyphAtlas, RecoversWhenItIsFull) {
    TestLayouts layouts("huge size=120\n");
    layouts.Write("page", "screen.huge\n  text#Title lines=6 w=1800 at=center\n");
    TestInterface ui(layouts.Folder);
    auto page = ui.Library.Build("page", ui.Canvas.Object());
    auto &title = dynamic_cast<Text &>(*page.Named["Title"]);
    DrawList list;
    for (int screen = 0; screen < 60; ++screen) { // Korean has thousands of letters
        std::string text;
        for (int i = 0; i < 60; ++i) {
            const int letter = 0xac00 + screen * 60 + i;
            text += {char(0xe0 | letter >> 12), char(0x80 | (letter >> 6 & 63)), char(0x80 | (letter & 63))};
        }
        title.SetText(text);
        ui.Interface.Draw(list);
        ASSERT_EQ(list.Records.size(), 60u) << screen;
        ASSERT_FALSE(list.Letters.Overflowed());
        // What is drawn is in the atlas.
        const auto &record = list.Records[59];
        int ink = 0;
        for (int y = int(record.Source[1]); y < record.Source[3]; ++y)
            for (int x = int(record.Source[0]); x < record.Source[2]; ++x)
                ink += list.Letters.Coverage()[size_t(y) * list.Letters.Size() + x] > 128;
        ASSERT_GT(ink, 100);
    }
    EXPECT_LE(list.Letters.Size(), 4096);
}
