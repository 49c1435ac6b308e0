#include "realtime/LivePair.h"
#include "support/WildPlayer.h"

using namespace Ordova;
using namespace OrdovaNetwork;
using Code = V2ServerRpcCode;

namespace {

// A match in which one player's device also says what no device of this game would.
struct HostilePlayer {
    LivePair Pair;
    int Liar = 0;

    explicit HostilePlayer(GameType game) : Pair(game) {
        EXPECT_TRUE(
            Pair.WaitFor([this] { return Pair.Match(0).IsGameStarted && Pair.Match(1).IsGameStarted; }));
    }
    int OnTurn() { return Pair.Match(0).GamePlayerManager->IsItMyTurn() ? 0 : 1; }
    void Play() { // one frame
        for (int device : {0, 1}) {
            Pair.Use(device);
            WildPlayer(Pair.Worlds[size_t(device)], Pair.Match(device)).Play();
        }
        Pair.Deliver();
    }
    // The other one plays on, until the liar is out.
    void ExpectDefeatOfLiar() {
        for (int frame = 0; frame < 60 * 150 && Pair.House.Booked.empty(); ++frame) Play();
        ASSERT_EQ(Pair.House.Booked.size(), 1u);
        EXPECT_EQ(Pair.House.Booked[0].Result,
                  Liar == 0 ? GameResultType::Player2Win : GameResultType::Player1Win);
    }
};

} // namespace

TEST(HostilePlayer, CannotBeginTurnsOfHisOwn) {
    HostilePlayer match(GameType::Carom);
    match.Pair.Wait(1);
    match.Liar = 1 - match.OnTurn();
    const ClientType self = match.Liar == 0 ? ClientType::Player1 : ClientType::Player2;
    match.Pair.Net.Say(match.Liar, MakeMessage(Code::GetTurnStart, TurnStartData{2, self}));
    match.ExpectDefeatOfLiar();
}

TEST(HostilePlayer, CannotShootTwice) {
    HostilePlayer match(GameType::ThreeCushion);
    match.Pair.Wait(1);
    match.Liar = match.OnTurn();
    for (int shot = 0; shot < 2; ++shot)
        match.Pair.Net.Say(match.Liar, MakeMessage(Code::GetHitBallServer, HitBallData{{1, 0, 0}, {}, 50}));
    match.ExpectDefeatOfLiar();
}

TEST(HostilePlayer, PlacesNoBallOutOfTurn) {
    const Engine::PeerMessage lies[] = {MakeMessage(Code::GetEndRepositionServer, Engine::Vector3(5, 0, 5)),
                                        MakeMessage(Code::GetEndFreeBallServer, 7),
                                        MakeMessage(Code::GetEndFreeBallServer, 99)};
    for (const GameType game : {GameType::EightBall, GameType::Snooker})
        for (const auto &lie : lies) {
            HostilePlayer match(game);
            const auto mayShoot = [&] { return match.Pair.Match(match.OnTurn()).Cue->IsCueEnabled(); };
            for (int frame = 0; frame < 60 * 20 && !mayShoot(); ++frame) match.Play();
            match.Pair.Wait(1);
            match.Liar = match.OnTurn();
            const auto &honest = match.Pair.Match(1 - match.Liar);
            const auto before = honest.GetSyncTurnData();
            match.Pair.Net.Say(match.Liar, lie);
            match.Pair.Wait(2);
            EXPECT_EQ(honest.GetSyncTurnData().IsEqualTo(before), SyncMismatchType::OK);
        }
}

TEST(HostilePlayer, HasNotWonBecauseHeSaysSo) {
    HostilePlayer match(GameType::Snooker);
    match.Pair.Net.Say(0, MakeMessage(Code::GetGameResult, GameResultData{GameResultType::Player1Win}));
    match.ExpectDefeatOfLiar();
}
