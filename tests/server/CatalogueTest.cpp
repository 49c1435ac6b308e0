/*
 * Checks the reader of the data files and the catalogue that is made of them. DataFile takes a
 * text of settings and tables and fills records by the fields they list; a mistake comes back as a
 * Fault that names the file and, where there is one, the line. The fixture writes a text to a
 * temporary file and reads it with two small records, Prices and Row. Later tests give the same
 * file to the real readers, and the last one asks the finished content what a server would ask.
 */
#include "server/Catalogue.h"
#include "engine/storage/Files.h"
#include "server/CatalogueFiles.h"
#include <gmock/gmock.h>
#include <set>
using namespace OrdovaServer;
using namespace OrdovaService;
using testing::ElementsAre;
namespace fs = std::filesystem;

namespace {
struct Prices {
    int Entry = 0;
    // Optional in its value, not in the file: "Until = -" leaves it empty, while a file without
    // the line is refused.
    std::optional<DateTime> Until;
    static void List(Engine::RecordFields &fields) { fields.Add<&Prices::Entry, &Prices::Until>(); }
};
struct Row {
    // A dash in a column leaves the default of the record, which is how a row of dashes becomes
    // "nobody".
    std::string Name = "nobody";
    Ordova::PriceType Currency = Ordova::PriceType::Chip;
    std::vector<int> Prizes;
    static void List(Engine::RecordFields &fields) { fields.Add<&Row::Name, &Row::Currency, &Row::Prizes>(); }
};

struct DataFileTest : testing::Test {
    // The process number keeps test runs at the same time from writing into each other's file.
    const fs::path File = fs::temp_directory_path() / ("data-file-test-" + std::to_string(getpid()));
    ~DataFileTest() { fs::remove(File); }

    std::vector<Row> Rows;
    Prices Settings;
    void Read(const std::string &text) {
        Engine::WriteFile(File, text);
        DataFile file(File);
        Settings = file.Settings<Prices>();
        file.Each<Row>("Rows", [&](const Row &row) {
            // An exception from the code that takes a row is reported with that row's line, so
            // such code needn't know where it is in the file.
            if (row.Name == "twice") throw std::runtime_error("there already");
            Rows.push_back(row);
        });
        // Must come last: it looks for what nobody has read, such as a table with a wrong name.
        file.ExpectAllRead();
    }
};
const std::string Head = "Entry = 5 # chips\nUntil = 2026-12-25\n\n[Rows]\nName Currency Prizes\n";
} // namespace

TEST_F(DataFileTest, FillsRecords) {
    // Inside quotes a # belongs to the text, outside it begins a note. The commas of a list have
    // no spaces around them, as a space would begin the next column.
    Read(Head + "\"Old # Oak\"  Gold  1,-2,3   # a note\n- - -\n");
    EXPECT_EQ(Settings.Entry, 5);
    EXPECT_EQ(Settings.Until, Engine::ReadDateTime("2026-12-25"));
    ASSERT_EQ(Rows.size(), 2u);
    EXPECT_EQ(Rows[0].Name, "Old # Oak");
    EXPECT_EQ(Rows[0].Currency, Ordova::PriceType::Gold);
    EXPECT_THAT(Rows[0].Prizes, ElementsAre(1, -2, 3));
    EXPECT_EQ(Rows[1].Name, "nobody");
}

TEST_F(DataFileTest, SaysWhereTheMistakeIs) {
    // Each text stands with the end of its message, after the path of the file. What is missing
    // altogether has no line, so those messages name none.
    const std::pair<std::string, std::string> mistakes[] = {
        {Head + "a Silver 1", ":6: Currency can't be Silver"},
        {Head + "a Gold 1,x", ":6: Prizes can't be 1,x"},
        {Head + "a Gold", ":6: 2 values for 3 columns"},
        {Head + "\"a Gold 1", ":6: a quote has no end"},
        {Head + "a Gold 1\n\ntwice Gold 1", ":8: there already"},
        {Head + "a Gold 1\n[Rows]", ":7: there are two tables [Rows]"},
        {Head + "a Gold 1\n[More]\nName\nx", ":9: nothing is called Name"},
        {"Entry = 5\nEntry = 6", ":2: Entry was set already"},
        {"Entry = 5.5\nUntil = -\n[Rows]", ":1: Entry can't be 5.5"},
        {"Entry = 5", ": there is no Until"},
        {"Entry = 5\nUntil = -", ": there is no table [Rows]"},
    };
    // The try is inside the loop, so one mistake that is accepted doesn't hide the cases after it.
    // An exception of another type is not caught and fails the test.
    for (const auto &[text, message] : mistakes) try {
            Read(text);
            ADD_FAILURE() << "nothing is wrong with " << text;
        } catch (const DataFile::Fault &fault) {
            EXPECT_EQ(fault.what(), File.string() + message);
        }
}

TEST_F(DataFileTest, OffersNoMissionThatNothingCounts) {
    // Gives back the message of the refusal, or an empty text if the mission was taken.
    const auto refusal = [this](const std::string &type) -> std::string {
        Engine::WriteFile(File,
                          "[Missions]\nDifficulty Type Goal Stars Picture\nEasy " + type + " 1 4 Play\n");
        try {
            DataFile file(File);
            Catalogue catalogue;
            ReadMissions(file, catalogue);
        } catch (const DataFile::Fault &fault) {
            return fault.what();
        }
        return "";
    };
    // Shows that the table itself is right, so the refusals below are due to the type alone.
    EXPECT_EQ(refusal("WinOnlineMatches"), "");
    for (const char *type : {"PurchaseGlove", "VisitEquipment", "PracticeCaromGame", "ChallengeFriend"})
        EXPECT_THAT(refusal(type), testing::HasSubstr("nothing counts it")) << type;
}

// Who has the cue would get nothing from another one.
TEST_F(DataFileTest, SellsAndGivesNothingThatMayBeOfNoUse) {
    const std::string chest = "[Contents]\nChest Reward Weight\nWoodenChest OldOak 1\n";
    // A chest may hold a cue if it also holds something of use to everybody, as the chips in the
    // second case. A gift has no such second choice, so a cue or a glove is refused there and
    // tickets are not.
    const struct {
        void (*Read)(DataFile &, Catalogue &);
        std::string Text;
        bool IsRight;
    } files[] = {{&ReadChests, chest, false},
                 {&ReadChests, chest + "WoodenChest Chips:5 1\n", true},
                 {&ReadMail, "[SeasonGifts]\nGift\nOldOak\n", false},
                 {&ReadMail, "[SeasonGifts]\nGift\nGloveRoyal:7d\n", false},
                 {&ReadMail, "[SeasonGifts]\nGift\nTicket:3\n", true}};
    Catalogue catalogue = Catalogue::ReadContent();
    // The texts fill only WoodenChest, so no other chest may remain among the wares.
    std::erase_if(catalogue.Wares, [](const Ware &ware) {
        return ware.Item.ItemClass == ItemClassType::Chest && ware.Item.Name != "WoodenChest";
    });
    for (const auto &[read, text, isRight] : files) {
        // Each case begins without the chests of the content or of the case before.
        catalogue.Chests.clear();
        Engine::WriteFile(File, text);
        // Opened outside the check, so that a text which can't even be opened isn't counted as a
        // refusal by the reader.
        DataFile file(File);
        if (isRight)
            EXPECT_NO_THROW(read(file, catalogue)) << text;
        else
            EXPECT_ANY_THROW(read(file, catalogue)) << text;
    }
}

TEST(Catalogue, AnswersWhatTheServerAsks) {
    const Catalogue catalogue = Catalogue::ReadContent();
    // Whatever his Elo, a player has a division, and the road is open to a new one.
    for (double elo : {0., 999.9, 1000., 5000.}) ASSERT_TRUE(catalogue.DivisionOf(elo)) << elo;
    // The border lies above 999.9 and no higher than 1000, so a player with exactly 1000 is
    // already in the next division.
    EXPECT_NE(catalogue.DivisionOf(999.9), catalogue.DivisionOf(1000));
    std::set<int> indexes, games;
    for (const auto &tier : catalogue.Tiers) {
        // The second part of what insert returns is false for an index that was there already.
        EXPECT_TRUE(indexes.insert(tier.TierIndex).second) << tier.TierIndex;
        // Counts games and not arenas: two open arenas of one game add one entry. Each of the six
        // games needs an arena that asks for no level and no more chips than a new account has.
        if (!tier.ViewIndex && !tier.LevelRequirement && tier.EntryChipFee <= catalogue.NewAccount.Chips)
            games.insert(int(tier.GameType));
    }
    EXPECT_EQ(games.size(), 6u);

    EXPECT_EQ(catalogue.MatchRules.XP(1, true), 50);
    EXPECT_EQ(catalogue.MatchRules.XP(245, false), catalogue.MatchRules.XP(16, false));

    const SeasonData first = catalogue.FirstSeason;
    const std::chrono::days length(first.SeasonLengthAsDays);
    for (const auto &[moment, season] : {std::pair(first.StartDate, 0),
                                         {first.StartDate + length, 1},
                                         {first.StartDate + 3 * length - std::chrono::seconds(1), 2}}) {
        // A season holds its first moment but not its last. One length after the start season 1
        // begins, and a second before three lengths it is still season 2, which began after two.
        EXPECT_EQ(catalogue.SeasonAt(moment).SeasonIndex, first.SeasonIndex + season);
        EXPECT_EQ(catalogue.SeasonAt(moment).StartDate, first.StartDate + season * length);
    }
}
