#include "protocol/live/Pack.h"
#include "engine/storage/Digest.h"
#include <gtest/gtest.h>
#include <limits>

using namespace OrdovaNetwork;

namespace {
template <class T>
std::string Sent(const T &record) {
    return Engine::Hex(Pack(record));
}
std::string Sent(int number) {
    Engine::ByteWriter out;
    WriteInt(out, number);
    return Engine::Hex(out.Bytes());
}
std::string FromHex(std::string_view digits) {
    std::string bytes;
    for (size_t i = 0; i + 1 < digits.size(); i += 2)
        bytes += char(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
    return bytes;
}
template <class T>
std::string Again(const T &record) { // what it is after the journey, sent on
    const auto arrived = Unpack<T>(Pack(record));
    return arrived ? Engine::Hex(Pack(*arrived)) : "nothing";
}
const std::string One = "0000803f", Half = "0000003f", Zero = "00000000"; // as singles
const std::string AnId = "0d7e3a52-1122-4000-8abc-000000000001";

SyncTurnData Table(int balls) {
    SyncTurnData table{std::string(36, 'p'), {}};
    for (int i = 0; i < balls; ++i) table.BallArray.push_back({i, BallState::OnTable, {i, 0.5, -i}});
    return table;
}
} // namespace

TEST(Pack, SmallNumbersTakeAByte) {
    const std::pair<int, const char *> cases[] = {
        {0, "00"},           {254, "fe"},        {255, "ffff000000"},
        {256, "ff00010000"}, {-1, "ffffffffff"}, {std::numeric_limits<int>::min(), "ff00000080"}};
    for (const auto &[number, bytes] : cases) {
        EXPECT_EQ(Sent(number), bytes);
        const std::string sent = FromHex(bytes);
        Engine::ByteReader in(sent);
        EXPECT_EQ(ReadInt(in), number);
    }
    const std::string wide = FromHex("ff05000000");
    Engine::ByteReader in(wide);
    EXPECT_EQ(ReadInt(in), 5);
}

TEST(Pack, LaysOutRecords) {
    const std::string halfTurn = Half + Zero + Zero + One; // x, y, z, w
    const Engine::Quaternion rotation(1, 0.5, 0, 0);
    EXPECT_EQ(Sent(rotation), One + Half + Zero + Zero);
    EXPECT_EQ(Sent(HitBallData{{1, 0, 0.5}, {0, 0, 1}, 0.5}), One + Zero + Half + Zero + Zero + One + Half);
    EXPECT_EQ(Sent(CueSyncData{{1, 0, 0}, rotation, 0.5, {0, 1}}),
              One + Zero + Zero + halfTurn + Half + Zero + One);
    EXPECT_EQ(Sent(TransformData{300, BallState::Pocketed, {1, 0, 0}, rotation}),
              "ff2c01000001" + One + Zero + Zero + halfTurn);
    EXPECT_EQ(Sent(TurnStartData{255, ClientType::Player2}), "ffff00000002");
    EXPECT_EQ(Sent(ItemIdData{{AnId, AnId}}).substr(0, 2 + 34), "0210523a7e0d221100408abc000000000001");
    EXPECT_EQ(Sent(GameResultData{Ordova::GameResultType::Undefined, true, true}), "03");

    StartSettingsData settings;
    settings.PlayerClientType = ClientType::Player2;
    settings.TheGameType = Ordova::GameType::Carom;
    settings.TurnIndex = 1;
    settings.ServerInfo = std::string(200, 'a');
    EXPECT_EQ(Sent(settings).substr(0, 12), "02020001c801");
    EXPECT_TRUE(Sent(settings).ends_with("61ffffffffff")); // no session

    const std::string cue = Sent(CueData{});
    EXPECT_EQ(cue, "24" + Engine::Hex(NoId));
    ClientData client;
    client.PlayerId = "ab";
    client.DuelType = Ordova::DuelType::Casual;
    EXPECT_EQ(Sent(client), "026162"     // player
                            "00"         // opponent
                            "0000000000" // game, match, bet, room, seat
                            "25" +
                                cue + "00" + "0000000000000000" + cue + "000000" + "01000000");

    const std::string nobody = Zero + Zero + Zero;
    EXPECT_EQ(Sent(ReconnectToSessionData{}),
              "1e" + nobody + nobody + Zero + "00" + "00" + "00" + nobody + "00");
}

TEST(Pack, JudgesRecordsEndWithTheTable) {
    SnookerRuleData snooker;
    snooker.SnookyFoul = {SnookerFoulType::HitWrong, SnookerPenaltyType::Black};
    snooker.SelectedFreeBall = SnookerBallType::Blue;
    snooker.IsFreeBall = true;
    EXPECT_EQ(Sent(snooker), "0000000000"   // up to the balls to be put back
                             "00000000"     // up to the last ball
                             "0307"         // foul
                             "000000"       // points, penalty, balls on
                             "00000000"     // skips
                             "00000000"     // states, sync, placement
                             "0501020000"); // free ball, empty table
    const std::string before = Sent(snooker);
    snooker.FoulsInRow = {1, 4, true}; // six-red's, at the end, where older builds pass over it
    EXPECT_EQ(Sent(snooker), before + "03010401");
    EXPECT_EQ(Again(snooker), Sent(snooker));
    NineBallRuleData nine;
    nine.SyncSent = true;
    const auto arrived = Unpack<NineBallRuleData>(Pack(nine));
    EXPECT_TRUE(arrived && arrived->SyncSent);
}

TEST(Pack, EverythingArrives) {
    EightBallSyncData eight;
    eight.RuleData.BallsOnTable = {1, 2, 300};
    eight.RuleData.FaulType = EightBallFoul::BREAK_EIGHTBALL_POCKETED;
    eight.RuleData.SyncTurnData = Table(16);
    eight.ResetSyncData.BallArray = Table(16).BallArray;
    eight.ResetSyncData.TurnNumber = -1;
    EXPECT_EQ(Again(eight), Sent(eight));

    V2GameOverData over;
    over.P1XP = 5;
    over.P2Elo = 1234.5;
    over.P1MatchRewards = {{"Chips", 250}, {"", -1}};
    over.P2WinProgress = {0.5f, 1};
    over.Result = Ordova::GameResultType::Player2Win;
    EXPECT_EQ(Again(over), Sent(over));
    EXPECT_EQ(Sent(over).substr(2 * 33, 8), "05000000");

    SessionItemData items{std::vector<SessionUserItemData>(2), int64_t(1) << 40, -1};
    items.PlayerItems[1].Name = "Größe";
    items.PlayerItems[1].ItemClass = OrdovaService::ItemClassType(42); // newer than this build
    EXPECT_EQ(Again(items), Sent(items));
    EXPECT_EQ(Again(ItemIdData{{AnId}}), Sent(ItemIdData{{AnId}}));
}

TEST(Pack, NonsenseIsNoRecord) {
    SnookerRuleData record;
    record.Balls.resize(22);
    record.SyncTurnData = Table(22);
    const std::string whole = Pack(record);
    EXPECT_TRUE(Unpack<SnookerRuleData>(whole + "and more"));
    for (size_t length = 0; length < whole.size(); ++length)
        ASSERT_FALSE(Unpack<SnookerRuleData>(whole.substr(0, length))) << length;

    EXPECT_EQ(Unpack<GameResultData>(FromHex("07"))->Result, Ordova::GameResultType::Undefined);
    EXPECT_FALSE(Unpack<TurnStartData>(FromHex("0103")));                     // no such seat
    EXPECT_FALSE(Unpack<SyncTurnData>(FromHex("00ffffffff7f")));              // more balls than bytes
    EXPECT_FALSE(Unpack<SyncTurnData>(FromHex("00ffffffffff")));              // fewer than none
    EXPECT_FALSE(Unpack<SyncTurnData>(FromHex("ffffffffff00")));              // an endless text
    EXPECT_FALSE(Unpack<Engine::Vector3>(FromHex("0000c07f" + Zero + Zero))); // no number
    EXPECT_FALSE(Unpack<CueData>(Pack(CueData{"0D7E3A52-1122-4000-8abc-000000000001"})));
    EXPECT_FALSE(Unpack<ItemIdData>(FromHex("0104" + Zero)));
}
