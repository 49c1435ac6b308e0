#include "challenges/ChallangeStepsPanel.h"
#include "challenges/ChallengeInfoPopupPanel.h"
#include "challenges/ChallengeManager.h"
#include "challenges/ChallengeMessageBox.h"
#include "challenges/ChallengesPanel.h"
#include "challenges/StepSolver.h"
#include "economy/OffersPanel.h"
#include "economy/VantikPassOfferItem.h"
#include "engine/ui/Interface.h"
#include "lobby/LobbyManager.h"
#include "lobby/MainPanel.h"
#include "lobby/MessageBoxPanel.h"
#include "lobby/RewardPopupPanel.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "support/GameAtHome.h"
#include "table/V2Cue.h"
using namespace Ordova;

struct ChallengesAtHome : GameAtHome {
    V2VantikGameManager &Match() { return Ann.The<V2VantikGameManager>(); }
    ChallengeMessageBox &Message() { return Ann.The<ChallengeMessageBox>(); }
    Engine::Button &Step(int index) {
        Game.World().Get<Engine::Interface>().Layout();
        return *Ann.The<ChallangeStepsPanel>().View.Steps->RowOf(index)->Object().FindBelow<Engine::Button>();
    }
    template <class Panel>
    bool IsOpen() {
        const auto *panel = Game.World().FindComponent<Panel>();
        return panel && panel->IsActive;
    }
    void OpenSteps() {
        Press<MainPanel>(&Views::Home::Challenges);
        ASSERT_TRUE(Ann.WaitFor([&] { return IsOpen<ChallengesPanel>(); }));
        Ann.Tap(
            *Ann.The<ChallengesPanel>().View.Challenges->Object().Children().front()->Find<Engine::Button>());
        ASSERT_TRUE(Ann.WaitFor([&] { return IsOpen<ChallangeStepsPanel>(); }));
    }
    void Enter(int step) {
        Ann.Tap(Step(step));
        ASSERT_TRUE(Ann.WaitFor([&] { return Ann.Scene() == "Match" && Match().IsGameStarted; }, 20));
        for (int said = 0; said < 2; ++said) Press<ChallengeMessageBox>(&Views::ChallengeMessage::Ticket);
        Begin();
    }
    void Begin() {
        Press<ChallengeInfoPopupPanel>(&Views::ChallengeInfo::Start);
        ASSERT_TRUE(Ann.WaitFor([&] { return IsAsked(); }));
    }
    bool IsAsked() { return Match().Cue->IsReady() && !Message().IsVisible; }
    void Shoot(const OrdovaNetwork::HitBallData &shot) {
        Match().HitCueBall(shot);
        ASSERT_TRUE(Ann.WaitFor([&] { return IsAsked() || Message().IsVisible; }, 60));
    }
    void Win() {
        while (!Message().IsVisible) {
            const auto shot = StepSolver(Match()).NextShot();
            ASSERT_TRUE(shot);
            Shoot(*shot);
        }
    }
    int Tickets() { return User().GetUserTicketCount(); }
};

TEST_F(ChallengesAtHome, FromTheHomeScreenToAReward) {
    const int tickets = Tickets();
    ASSERT_NO_FATAL_FAILURE(OpenSteps());
    EXPECT_FALSE(Ann.CanPress(Step(1)));
    ASSERT_NO_FATAL_FAILURE(Enter(0));
    EXPECT_EQ(Tickets(), tickets - 1);
    ASSERT_NO_FATAL_FAILURE(Win());
    EXPECT_EQ(User().ChallengeProgress.size(), 1u);

    Press<ChallengeMessageBox>(&Views::ChallengeMessage::Ticket);
    ASSERT_NO_FATAL_FAILURE(Begin());
    EXPECT_EQ(Tickets(), tickets - 2);
    ASSERT_NO_FATAL_FAILURE(Win());
    Press<ChallengeMessageBox>(&Views::ChallengeMessage::Close);
    // Six stars bring the first reward, which waits at home.
    ASSERT_TRUE(Ann.WaitFor([&] { return IsOpen<RewardPopupPanel>(); }, 20));
    Press<RewardPopupPanel>(&Views::Received::Continue);
    ASSERT_TRUE(Ann.WaitFor([&] { return Ann.CanPress(Step(2)); }));
    EXPECT_EQ(Ann.The<ChallangeStepsPanel>().View.StarCounter->Shown(), "6/30");
    EXPECT_EQ(User().ChallengeProgress.size(), 2u); // by the server's own record
    EXPECT_EQ(Tickets(), tickets - 2);
}
