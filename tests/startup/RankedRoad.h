#pragma once
#include "backend/OwnedItems.h"
#include "backend/RequestPipeline.h"
#include "challenges/RoundEntryPanel.h"
#include "challenges/RoundUnlockedAndChampionPanel.h"
#include "challenges/TournamentEntryPanel.h"
#include "engine/ui/ListView.h"
#include "home/MainPanel.h"
#include "home/PlayPanel.h"
#include "home/PracticePanel.h"
#include "lobby/FindingOpponentPanel.h"
#include "lobby/Matchmaking.h"
#include "lobby/MessageBoxPanel.h"
#include "match/V2PlayerInfo.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/MatchResultPanel.h"
#include "protocol/MatchData.h"
#include "startup/OnlineGame.h"
#include "support/TestPlayer.h"
#include "table/TableGeometry.h"
#include "table/V2Ball.h"
#include "table/V2CueBall.h"

namespace Ordova {

// The first arena of nine-ball: 50 chips to enter, and 100 for the first round.
struct RankedRoad : OnlineGame {
    bool IsOpen(PanelType screen) {
        const auto *lobby = Game->World().FindComponent<LobbyManager>();
        return lobby && !lobby->IsShowHideAnimationActive() && lobby->CurrentPanel()->PanelType == screen;
    }
    void WaitForScreen(PanelType screen) {
        Must(WaitFor([&] { return IsOpen(screen); }), NameOf(screen));
        Game->World().Get<Engine::Interface>().Layout(); // its lists have rows from now on
    }
    std::optional<int> Round(const OrdovaService::UserData &user) {
        for (const auto &progress : user.UserTournamentProgressList)
            if (progress.GameType == GameType::NineBall) return progress.CurrentRoundIndex;
        return {};
    }
    void ExpectTruth() {
        const auto shown = Shown(), real = True();
        EXPECT_EQ(shown.Chips, real.Chips);
        EXPECT_EQ(shown.Elo, real.Elo);
        EXPECT_EQ(shown.XP, real.XP);
        EXPECT_EQ(shown.EnergyCount, real.EnergyCount);
        EXPECT_EQ(Round(shown), Round(real));
    }
    void ExpectNobodySearches() { // another player meets nobody
        Server.Do([](OrdovaServer::Server &server) {
            TestPlayer other(server.TheWorld);
            other.Ask(OrdovaService::Calls::EnterTier, {GameType::NineBall, 30});
            OrdovaService::MatchRequest search;
            search.MatchFlag = OrdovaService::MatchRequest::PackFlags(GameType::NineBall, Bet::Ranked);
            EXPECT_EQ(other.Ask(OrdovaService::Calls::RegisterMatch, search).Status,
                      OrdovaService::ResponseCode::MatchNotFound);
        });
    }

    void OpenArenas() {
        WaitForScreen(PanelType::Main);
        Ann->Press<MainPanel>(&Views::Home::Play);
        Ann->Press<PlayPanel>(&Views::Play::NineBall);
        WaitForScreen(PanelType::TournamentEntry);
    }
    void EnterArena() {
        OpenArenas();
        Ann->Tap(*Ann->The<TournamentEntryPanel>().View.Arenas->RowOf(0));
        WaitForScreen(PanelType::RoundEntry);
    }
    const Engine::Widget *PlayOf(int round) {
        const auto *row = Ann->The<RoundEntryPanel>().View.Rounds->RowOf(round);
        return row->Object().FindObject("Play")->Find<Engine::Widget>();
    }
    void Search(int round) {
        Ann->Tap(*PlayOf(round));
        WaitForScreen(PanelType::FindingOpponent);
    }
    void WaitForAnswers() { // so that a fault meets the next question
        const auto &requests = Game->World().Get<RequestPipeline>();
        Must(WaitFor([&] { return !requests.IsWaiting(); }), "answers");
    }
    void StartMatch(int round) {
        Search(round);
        Must(WaitFor([&] { return Ann->Scene() == "Match" && Ann->IsAsked(); }, 40), "a match");
    }

    static auto FirstPocket() { return TableGeometry::Of(GameType::NineBall).Pockets().front(); }
    void Put(int ball, double away) { // before that pocket, so far from its mouth
        const auto pocket = FirstPocket();
        const Engine::Vector3 place = pocket.Mouth - pocket.Out * away;
        for (auto &object : Ann->Match().Balls)
            if (object->Find<V2Ball>()->ID == ball)
                object->Transform.SetPosition({place.x, object->Transform.Position().y, place.z});
    }
    // The 9 hangs in a pocket, and the 1 lies right before it.
    void Win() {
        V2VantikGameManager &match = Ann->Match();
        Ann->Wait(12); // quicker ones wouldn't be believed
        Server.Pass(std::chrono::seconds(12));
        while (match.IsRepositionActive()) {
            Ann->Play();
            Must(Ann->WaitFor([&] { return Ann->IsAsked(); }), "his turn");
        }
        Put(9, 0.8);
        Put(1, 2.2);
        Put(0, 4.5);
        Ann->Aim(FirstPocket().Out);
        Ann->Pull(0.3);
        Must(WaitFor([&] { return match.IsGameOver; }), "a victory");
    }
    void LoseByWaiting() { // until his turn's clock has run out too often
        V2VantikGameManager &match = Ann->Match();
        const auto waits = [&] {
            if (V2TurnTimer &clock = match.LeftPlayerInfo->TurnTimer; Ann->IsAsked() && clock.HasTime())
                clock.Update(0.1);
            return match.IsGameOver;
        };
        Must(WaitFor(waits, 400), "a defeat");
    }
    const Views::Result &Result() { return Ann->Match().IngameUIManager->MatchResultPanel->View; }
    void BackToLobby() {
        Must(WaitFor([&] { return Ann->CanPress(*Result().Lobby); }), "the way out");
        Ann->Wait(2);
        Ann->Tap(*Result().Lobby);
        Must(WaitFor([&] { return Ann->Scene() == "Lobby"; }), "the lobby");
    }
    void CloseNews() { // popups about what happened meanwhile
        while (WaitFor([&] { return Lobby().CurrentPanel()->ShowOption == ShowPanelOption::Popup; }, 2)) {
            Lobby().Back();
            Ann->Wait(0.5);
        }
    }
};

} // namespace Ordova
