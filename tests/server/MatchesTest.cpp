#include "server/Matches.h"
#include "backend/TokenGenerator.h"
#include "backend/WebConfig.h"
#include "engine/storage/Files.h"
#include "protocol/MatchResultRequest.h"
#include "protocol/PlayerDetailData.h"
#include "server/LiveMatches.h"
#include "support/TestPlayer.h"

using namespace OrdovaServer;
using namespace OrdovaService;
using Ordova::Bet;
using Ordova::GameResultType;
using Ordova::GameType;
using std::chrono::minutes;
using std::chrono::seconds;
using namespace std::string_literals;

namespace {

struct Matches : testing::Test {
    TestServerWorld World;
    TestPlayer Player{World};

    Matches() { // an arena of two rounds
        TournamentTierData tier;
        tier.GameType = GameType::EightBall;
        tier.TierIndex = 7;
        tier.EntryChipFee = 100;
        tier.IsEnabled = true;
        tier.Rounds.resize(2);
        for (int i : {0, 1}) {
            tier.Rounds[size_t(i)].RoundIndex = i;
            tier.Rounds[size_t(i)].RoundReward = 200 + 300 * i;
            tier.Rounds[size_t(i)].SkipAmount = 5;
        }
        World.Catalogue.Tiers = {tier};
        World.Catalogue.MatchRules.OpponentRange = 1000; // whoever searches meets at once
        Player.Change([](Account &account) {
            account.User.Chips = 1000;
            account.User.Gold = 10;
            account.User.Elo = 1000;
        });
    }

    auto Search(TestPlayer &player, Bet bet, bool cancelled = false, bool firstTime = true) {
        MatchRequest request;
        request.FirstTime = firstTime;
        request.MatchFlag = MatchRequest::PackFlags(GameType::EightBall, bet);
        request.Cancelled = cancelled;
        return player.Ask(Calls::RegisterMatch, request);
    }
    ResponseCode SearchUntilTimeout(Bet bet) { // as games do, once a second
        for (int i = 0; i < 20; ++i) {
            const auto answer = Search(Player, bet);
            if (answer.Status != ResponseCode::MatchNotFound) return answer.Status;
            World.Time += seconds(1);
        }
        return ResponseCode::MatchNotFound;
    }
    void EnterArena() { ASSERT_TRUE(Player.Ask(Calls::EnterTier, {GameType::EightBall, 7}).Succeeded()); }

    MatchResultRequest Result(GameResultType result, Bet bet = Bet::Ranked) {
        World.Time += minutes(5);
        MatchResultRequest request;
        request.P1PlayerId = Player.UserId;
        request.Result = result;
        request.MatchType = Ordova::MatchType::VersusAI;
        request.Bet = bet;
        request.GameStartTime = World.Time - minutes(4);
        request.GameEndTime = World.Time;
        request.NormalFinished = true;
        request.AIUserData = std::make_shared<UserData>();
        request.AIUserData->Elo = 1000;
        return request;
    }
    UserTournamentProgressData Progress() { return Player.Data().UserTournamentProgressList.at(0); }
};

} // namespace

TEST_F(Matches, AnArenaIsWonRoundByRound) {
    EnterArena();
    EXPECT_EQ(Player.Data().Chips, 900);
    World.Catalogue.MatchRules.FirstWinOfDay = 30;
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(Progress().CurrentRoundIndex, round);
        const int energy = Player.Data().EnergyCount;
        ASSERT_EQ(SearchUntilTimeout(Bet::Ranked), ResponseCode::Timeout);
        EXPECT_EQ(Player.Data().EnergyCount, energy - 1);
        const auto answer = Player.Ask(Calls::ReportResult, Result(GameResultType::Player1Win));
        ASSERT_TRUE(answer.Succeeded());
        EXPECT_TRUE(answer.Data.Win);
        EXPECT_GT(answer.Data.P1EloDif, 0);
        EXPECT_EQ(answer.Data.P1ChipDif, round ? 500 : 200 + 30);
        const UserData user = Player.Data();
        EXPECT_EQ(user.Chips, answer.Data.P1Chips);
        EXPECT_EQ(user.XP, answer.Data.P1XP);
        EXPECT_EQ(user.Elo, answer.Data.P1Elo);
    }
    EXPECT_EQ(Progress().CurrentTierIndex, std::nullopt);
    EXPECT_EQ(Progress().MaxAchievedTierIndex, 1) << "the next arena is open";
    EXPECT_EQ(Player.Data().Chips, 900 + 200 + 30 + 500);
    EXPECT_EQ(Player.Data().MatchesWon, 2);
    const auto statistics = Player.Ask(Calls::GetPlayerStatistics, {"", Player.Data().ShortId, {}});
    ASSERT_EQ(statistics.Data.PlayerStatistics.size(), 7u) << "all together, then each discipline";
    EXPECT_EQ(statistics.Data.PlayerStatistics[0].StatsData[0], std::pair("ID_WinRatio"s, "100.00 %"s));
}

TEST_F(Matches, TheFirstOpponentComesSoonAndTheMatchCounts) {
    const auto searchFor = [&](TutorialState state) {
        Player.Change([&](Account &account) { account.User.TutorialState = state; });
        const auto begin = World.Time;
        EXPECT_EQ(SearchUntilTimeout(Bet::Ranked), ResponseCode::Timeout);
        return World.Time - begin;
    };
    EnterArena();
    EXPECT_LE(searchFor(TutorialState(AllTutorialModules)), seconds(5));
    EXPECT_TRUE(Player.Ask(Calls::ReportResult, Result(GameResultType::Player1Win)).Succeeded());
    EXPECT_GT(searchFor(TutorialState::Completed), seconds(5));
}

TEST_F(Matches, ADefeatThatIsReplayedCountsOnce) {
    EnterArena();
    ASSERT_EQ(SearchUntilTimeout(Bet::Ranked), ResponseCode::Timeout);
    const MatchResultRequest won = Result(GameResultType::Player1Win);
    MatchResultRequest stored = won; // at the match's start, in case it never ends
    stored.Result = GameResultType::Player2Win;
    stored.NormalFinished = false;
    stored.RequestId = "another";
    const auto first = Player.Ask(Calls::ReportResult, won, "one");
    const auto second = Player.Ask(Calls::ReportResult, stored, "two");
    EXPECT_TRUE(second.Data.Win);
    EXPECT_TRUE(Engine::SameRecords(first.Data, second.Data));
    EXPECT_EQ(Player.Data().Chips, first.Data.P1Chips);
    EXPECT_EQ(Progress().CurrentRoundIndex, 1);
}

TEST_F(Matches, ResultsThatCannotBeAreRefused) {
    EnterArena();
    const auto refused = [&](const char *why, const std::function<void(MatchResultRequest &)> &change) {
        MatchResultRequest request = Result(GameResultType::Player1Win);
        change(request);
        EXPECT_EQ(Player.Ask(Calls::ReportResult, request).Status, ResponseCode::NotAllowed) << why;
    };
    refused("no match was ever offered", [](auto &) {});
    ASSERT_EQ(SearchUntilTimeout(Bet::Ranked), ResponseCode::Timeout);
    refused("of somebody else", [&](auto &request) { request.P1PlayerId = TestPlayer(World).UserId; });
    refused("won by leaving", [](auto &request) { request.NormalFinished = false; });
    refused("no such game", [](auto &request) { request.GameType = GameType(1000); });
    refused("a game below all", [](auto &request) { request.GameType = GameType(-1); });
    refused("no such bet", [](auto &request) { request.Bet = Bet(2); });
    refused("between people", [](auto &request) { request.MatchType = Ordova::MatchType::Tournament; });
    EXPECT_EQ(Player.Data().Chips, 900);

    // Whoever chose the computer himself plays for nothing, and may win.
    const auto answer = Player.Ask(Calls::ReportResult, Result(GameResultType::Player1Win, Bet::Casual));
    EXPECT_TRUE(answer.Succeeded() && answer.Data.Win);
    EXPECT_EQ(Player.Data().Chips, 900);
    EXPECT_EQ(Player.Data().XP, 0);
}

// A 9 that falls on the break, say: the game hears what became of it.
TEST_F(Matches, AWinThatWasOverTooSoonIsKnownAndBringsNothing) {
    EnterArena();
    ASSERT_EQ(SearchUntilTimeout(Bet::Ranked), ResponseCode::Timeout);
    MatchResultRequest request = Result(GameResultType::Player1Win);
    request.GameEndTime = request.GameStartTime + seconds(9);
    const auto answer = Player.Ask(Calls::ReportResult, request);
    EXPECT_TRUE(answer.Succeeded() && answer.Data.Win);
    EXPECT_TRUE(answer.Data.P1MatchRewards.empty());
    EXPECT_EQ(Player.Data().Chips, 900);
    EXPECT_EQ(Player.Data().XP, 0);
    EXPECT_EQ(Player.Data().Elo, 1000);
    EXPECT_EQ(Progress().CurrentRoundIndex, 0);
}

TEST_F(Matches, ADefeatOrLeavingEndsTheArena) {
    EnterArena();
    EnterArena(); // the first answer got lost
    EXPECT_EQ(Player.Data().Chips, 900) << "paid twice";
    ASSERT_TRUE(Player.Ask(Calls::SkipRound, {GameType::EightBall}).Succeeded());
    EXPECT_EQ(Progress().CurrentRoundIndex, 1);
    EXPECT_EQ(Progress().SkippedRounds, std::vector{0}) << "it brought nothing";
    EXPECT_EQ(Player.Ask(Calls::SkipRound, {GameType::EightBall}).Status, ResponseCode::NotAllowed);
    ASSERT_EQ(SearchUntilTimeout(Bet::Ranked), ResponseCode::Timeout);
    EXPECT_LT(Player.Ask(Calls::ReportResult, Result(GameResultType::Player2Win)).Data.P1EloDif, 0);
    EXPECT_EQ(Progress().CurrentRoundIndex, std::nullopt);
    EXPECT_TRUE(Progress().SkippedRounds.empty());
    EXPECT_EQ(SearchUntilTimeout(Bet::Ranked), ResponseCode::NotAllowed);

    Player.Change([](Account &account) { account.User.Chips = 99; });
    EXPECT_EQ(Player.Ask(Calls::EnterTier, {GameType::EightBall, 7}).Status, ResponseCode::InsufficientChip);
    EXPECT_EQ(Player.Data().Chips, 99);
}

TEST_F(Matches, NobodySearchesForAGameThatIsNone) {
    for (const int flag : {MatchRequest::PackFlags(GameType(15), Bet::Casual),
                           MatchRequest::PackFlags(GameType::EightBall, Bet(2))}) {
        MatchRequest request;
        request.FirstTime = true;
        request.MatchFlag = flag;
        EXPECT_EQ(Player.Ask(Calls::RegisterMatch, request).Status, ResponseCode::NotAllowed) << flag;
    }
}

TEST_F(Matches, TwoWhoSearchForTheSameMeet) {
    World.LivePort = 4000;
    TestPlayer other(World), third(World);
    EXPECT_EQ(Search(Player, Bet::Casual).Status, ResponseCode::MatchNotFound);
    EXPECT_EQ(Search(third, Bet::Casual).Status, ResponseCode::Success);
    const auto mine = Search(Player, Bet::Casual);
    ASSERT_EQ(mine.Status, ResponseCode::Success);
    EXPECT_EQ(mine.Data.Opponent->UserId, third.UserId);
    EXPECT_EQ(mine.Data.TcpPort, 4000);
    EXPECT_EQ(Search(other, Bet::Casual).Status, ResponseCode::MatchNotFound) << "the others are taken";

    // Only these two may sit down, and each proves who he is by his login.
    LiveMatches house(World);
    const TokenGenerator tokens(
        Ordova::WebConfig::Read(Engine::ContentFolder() / "config/web.txt").TokenSalt);
    EXPECT_EQ(house.PlayerOf(tokens.GenerateSha1(third.Login.Token)), third.UserId);
    EXPECT_EQ(house.PlayerOf(third.Login.Token), "");
    EXPECT_EQ(house.FindPairing(mine.Data.MatchId)->Player1, Player.UserId);
    EXPECT_EQ(house.FindPairing(NoGuid), std::nullopt);

    World.Time += minutes(2);
    V2GameOverData data;
    for (int i = 0; i < 2; ++i) // booked once, however often the game server says so
        data = house.Book(mine.Data.MatchId, {GameResultType::Player1Win});
    EXPECT_EQ(house.FindPairing(mine.Data.MatchId), std::nullopt) << "over";
    const UserData winner = Player.Data(), loser = third.Data();
    EXPECT_EQ(winner.MatchesWon, 1);
    EXPECT_EQ(winner.XP, data.P1XP);
    EXPECT_EQ(loser.XP, data.P2XP);
    EXPECT_GT(data.P1XpDif, data.P2XpDif);
}

// Games ask over several lines at once: a question may overtake the one that takes it back.
TEST_F(Matches, WhoLeftTheQueueIsNotPutBackByALateQuestion) {
    World.LivePort = 4000;
    TestPlayer other(World);
    Search(Player, Bet::Casual);
    Search(Player, Bet::Casual, true);
    EXPECT_EQ(Search(Player, Bet::Casual, false, false).Status, ResponseCode::MatchCancelled);
    EXPECT_EQ(Search(other, Bet::Casual).Status, ResponseCode::MatchNotFound) << "met somebody who has gone";
    EXPECT_EQ(Search(Player, Bet::Casual).Status, ResponseCode::Success) << "he may search again";
}

TEST_F(Matches, TheComputerReplacesOnlyWhoNeverCame) {
    const auto timedOut = [&] { return Player.Ask(Calls::OpponentTimedOut, "").Status; };
    EXPECT_EQ(timedOut(), ResponseCode::NotAllowed);
    World.LivePort = 4000;
    TestPlayer other(World);
    Search(Player, Bet::Casual);
    Search(other, Bet::Casual);
    Search(Player, Bet::Casual);
    EXPECT_EQ(timedOut(), ResponseCode::Success);
    EXPECT_EQ(timedOut(), ResponseCode::NotAllowed);
}

TEST_F(Matches, EnergyComesAtEachHalfHour) {
    Player.Change([](Account &account) { account.User.EnergyCount = 1; });
    ASSERT_EQ(SearchUntilTimeout(Bet::Casual), ResponseCode::Timeout);
    EXPECT_EQ(SearchUntilTimeout(Bet::Casual), ResponseCode::InsufficientEnergy);
    World.Time = std::chrono::floor<minutes>(World.Time) + minutes(29);
    EXPECT_EQ(Player.Data().EnergyCount, 0);
    World.Time += minutes(1);
    EXPECT_EQ(Player.Data().EnergyCount, 1);
    World.Time += std::chrono::hours(24);
    EXPECT_EQ(Player.Data().EnergyCount, 5);
}

TEST_F(Matches, AVideoGivesAPrizeOnceMoreOrAPartOfTheFeeBack) {
    const auto watch = [this](Ordova::VideoAdType type) {
        return Player.Ask(Calls::RewardVideoAd, {type, {}}).Status;
    };
    const auto play = [this](GameResultType result) {
        ASSERT_EQ(SearchUntilTimeout(Bet::Ranked), ResponseCode::Timeout);
        ASSERT_TRUE(Player.Ask(Calls::ReportResult, Result(result)).Succeeded());
    };
    using enum Ordova::VideoAdType;
    World.Catalogue.VideoAds = {{MultiplyMatchRewards, 9, 0, 3}, {RecoverTournamentEntry, 9, 0, 0.5f}};
    World.Catalogue.MatchRules.FirstWinOfDay = 30;
    EnterArena();
    play(GameResultType::Player1Win);
    EXPECT_EQ(Player.Data().Chips, 900 + 230);
    EXPECT_EQ(watch(RecoverTournamentEntry), ResponseCode::NotAllowed);
    EXPECT_EQ(watch(MultiplyMatchRewards), ResponseCode::Success);
    EXPECT_EQ(Player.Data().Chips, 900 + 230 * 3);
    EXPECT_EQ(watch(MultiplyMatchRewards), ResponseCode::NotAllowed) << "once a match";
    play(GameResultType::Player2Win);
    EXPECT_EQ(watch(MultiplyMatchRewards), ResponseCode::NotAllowed);
    EXPECT_EQ(watch(RecoverTournamentEntry), ResponseCode::Success);
    EXPECT_EQ(Player.Data().Chips, 900 + 230 * 3 + 50);
}
