#include "engine/ui/LayoutReader.h"
#include "support/TestInterface.h"
#include <gmock/gmock.h>

using namespace Engine;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(LayoutReader, ReadsWidgetsPartsAndSlots) {
    TestLayouts layouts("wide = 400\nnote size=24\nrow2 gap=4\n");
    layouts.Write("parts", "card icon=star\n"
                           "  col.note h=$height\n"
                           "    icon icon=$icon\n"
                           "    text#Title$id $text if=text\n"
                           "    slot\n"
                           "    text \"last\"\n");
    layouts.Write("page", "screen\n"
                          "  -- a comment\n"
                          "  card#One \"two words\" height=90 grow\n"
                          "    toggle#Inside on\n"
                          "  card#Two height=wide off\n");
    LayoutReader reader(layouts.Folder);
    const LayoutElement *root = reader.Read("page");
    EXPECT_THAT(reader.Errors, IsEmpty());
    ASSERT_TRUE(root && root->Children.size() == 2);
    const LayoutElement &one = root->Children[0], &two = root->Children[1];
    EXPECT_EQ(one.Place.Height, 90);
    EXPECT_EQ(one.Place.Grow, 1);
    ASSERT_EQ(one.Children.size(), 4u);
    EXPECT_EQ(*one.Children[1].Find("text"), "two words");
    EXPECT_EQ(one.Children[1].Id, "TitleOne");
    EXPECT_EQ(one.Children[2].Id, "Inside");
    EXPECT_TRUE(one.Children[2].On);
    EXPECT_EQ(two.Children.size(), 2u);
    EXPECT_EQ(two.Place.Height, 400);
    EXPECT_TRUE(two.Off);
}

TEST(LayoutReader, NamesFileAndLineOfEveryMistake) {
    const struct {
        const char *Line, *Error;
    } cases[] = {
        {"buton", "no kind or part 'buton'"},
        {"row.unheard", "no look 'unheard'"},
        {"row colour=3", "'row' has no 'colour'"},
        {"row w=much", "'much' is no number"},
        {"row at=middle", "at can't be 'middle'"},
        {"icon icon=none", "no icon 'none'"},
        {"text ID_Unknown", "no text for ID_Unknown"},
        {"text#Twice", "second widget named 'Twice'"},
        {"text#small", "'small' becomes a member: begin with a capital letter"},
        {"part#X", "needs size="},
        {"part#X size=3 colour=2", "'part' has no 'colour'"},
        {"endless", "'endless' contains itself"},
    };
    for (auto &[line, error] : cases) {
        TestLayouts layouts;
        layouts.Write("parts", "part\n  row w=$size\nendless\n  row\n    endless\n");
        layouts.Write("page", std::string("screen\n  text#Twice ID_Known\n  ") + line + "\n");
        LayoutReader reader(layouts.Folder);
        reader.Texts = {"ID_Known"};
        reader.Read("page");
        EXPECT_THAT(reader.Errors, ElementsAre(std::string("page.ui:3: ") + error)) << line;
    }
}

TEST(LayoutReader, ReadsRoomsOfTheirOwnAndNoEmptyLayout) {
    TestLayouts layouts("deep h=5\n");
    layouts.Write("shop.style", "coin deep\n");
    layouts.Write("shop.parts", "price\n  text.coin $text\n");
    layouts.Write("shop.icons", "purse F4CF\n");
    layouts.Write("shop", "screen\n  price \"5\"\n  icon icon=purse\n  image picture=none.png\n");
    layouts.Write("empty", "-- nothing\n");
    LayoutReader reader(layouts.Folder);
    EXPECT_THAT(reader.Layouts(), ElementsAre("empty", "shop"));
    EXPECT_EQ(reader.Read("shop")->Children[0].Looks.size(), 1u);
    EXPECT_EQ(reader.Read("empty"), nullptr);
    EXPECT_THAT(reader.Errors, ElementsAre("shop.ui:4: no picture 'none.png'",
                                           "empty.ui:1: a layout has one widget on top"));
}

TEST(StyleSheet, BuildsLooksOnOthers) {
    StyleSheet styles;
    std::vector<std::string> errors;
    styles.Read("-- comment\nnight = #102030\nwide = 40\nbase fill=night/50 w=wide\nbutton base h=10\n"
                "button:down fill=#FFFFFF80 w=2\nround button h=9\nround:down w=3\n",
                "s", errors);
    EXPECT_THAT(errors, IsEmpty());
    const LookForms &button = *styles.Find("button");
    EXPECT_EQ(button.Forms[0].Width, 40);
    EXPECT_EQ(button.Forms[0].Height, 10);
    EXPECT_FLOAT_EQ(button.Forms[0].Fill->A, 0.5);
    EXPECT_FLOAT_EQ(button.Forms[LookForms::Down].Fill->A, 128 / 255.f);
    const Look &round = styles.Find("round")->Forms[LookForms::Down];
    EXPECT_TRUE(round.Fill == button.Forms[LookForms::Down].Fill && round.Width == 3);

    styles.Read("a b\nc fill=none\nd w=x\ne:up w=1\nf depth=2\ng = ?\nh = h\n"
                "round:over w=1\nf w=2\n",
                "s", errors);
    EXPECT_THAT(errors,
                ElementsAre("s:1: no look 'b'", "s:2: no colour 'none'", "s:3: 'x' is no number",
                            "s:4: no form ':up'", "s:5: a look has no 'depth'",
                            "s:6: '?' is neither a colour nor a number",
                            "s:7: 'h' is neither a colour nor a number",
                            "s:8: 'round:over' stands apart from the look 'round'", "s:9: second look 'f'"));
}
