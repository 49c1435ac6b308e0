/*
 * Leads a newcomer from the first screen through the lesson, if he takes it, to three ranked
 * matches, once for each way of treating the sentences that guide him. ReachTable presses one
 * thing per round, first what is said to him and then what the screen offers, until a match has
 * started; EndMatch reports a result and goes back to the lobby. BeginAsNewcomer has to come
 * first, since it starts the game that the other helpers reach through Ann. A way that gets stuck
 * ends in an exception from Must, with the presses so far in its message.
 */
#include "economy/RookiePackPanel.h"
#include "engine/render/Camera.h"
#include "match/MatchLine.h"
#include "startup/RankedRoad.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "tutorial/LessonEnd.h"
#include "tutorial/TutorialPanel.h"
using namespace Ordova;

namespace {
// What somebody does about the sentences that lead him.
enum class Habit {
    Obeys,
    PressesPlay, // at home, whatever else is said there
    PlaysOn,     // from the arena where a match leaves him
    SkipsLesson, // and obeys from then on
    Skips,
    SkipsAll
};
struct Newcomer {
    const char *Name;
    Habit Habit;
    bool Wins; // his matches
    // GoogleTest finds this by the argument's type and prints the name when a case fails, instead
    // of the bytes of the struct.
    friend void PrintTo(const Newcomer &one, std::ostream *stream) { *stream << one.Name; }
};

// From the first welcome on, with a finger on what can be pressed.
struct FirstEvening : RankedRoad, testing::WithParamInterface<Newcomer> {
    const Newcomer He = GetParam();

    // The two panel flags are static and outlive a game, so an earlier case in the same process
    // may have set them; they are reset before Start. The connection's flags can only follow it,
    // because Connection() goes through Ann, whom Start creates.
    void BeginAsNewcomer() {
        RookiePackPanel::IsNeedToSee = RookiePackPanel::RookiePackSeen = false;
        Start();
        Connection().HasTutorial = true;
        Connection().IsTutorialFinished = false;
    }
    // Can be polled across a change of scene: without a lobby, or with one that has no panel yet,
    // it is simply false. Transition doesn't count as calm, as that panel leads into a match and
    // not to something he could press.
    bool IsCalm() {
        const auto *lobby = Game->World().FindComponent<LobbyManager>();
        return lobby && lobby->CurrentPanel() && !lobby->IsShowHideAnimationActive() && !lobby->IsLoading() &&
               lobby->CurrentPanel()->PanelType != PanelType::Transition;
    }
    // Of these, the first one that he can press.
    const Engine::Widget *FirstOf(std::initializer_list<const Engine::Widget *> buttons) {
        for (const auto *button : buttons)
            if (button && Ann->CanPress(*button)) return button;
        return nullptr;
    }
    // The habit's own button goes first, then the welcome, then the sentence on show. PlaysOn has
    // no button of its own here and behaves like Obeys.
    const Engine::Widget *WhatHeWants() { // as long as something is said to him
        const auto &lesson = Ann->The<TutorialPanel>();
        const Views::Tutorial &words = lesson.View;
        const Engine::Widget *first = He.Habit == Habit::SkipsAll      ? words.SkipAll.Get()
                                      : He.Habit == Habit::PressesPlay ? Ann->The<MainPanel>().View.Play.Get()
                                                                       : nullptr;
        // Skips includes skipping the lesson, but not the other way round: SkipsLesson presses
        // Skip at the welcome and Next from then on, while Skips presses Skip at both.
        const bool skips = He.Habit == Habit::Skips, skipsLesson = skips || He.Habit == Habit::SkipsLesson;
        return FirstOf({first, skipsLesson ? lesson.Welcome.Skip.Get() : lesson.Welcome.Start.Get(),
                        skips ? words.Skip.Get() : words.Next.Get()});
    }
    // Null on any other screen, or if the button can't be pressed yet; ReachTable then goes back
    // one screen.
    const Engine::Widget *WhatLeadsToAMatch() {
        const auto &home = Ann->The<MainPanel>().View;
        switch (Lobby().CurrentPanel()->PanelType) {
        case PanelType::Main: // one of them is lit, while he is led
            return FirstOf({home.Play.Get(), home.Season.Get(), home.Equipment.Get()});
        case PanelType::Play: return FirstOf({Ann->The<PlayPanel>().View.EightBall.Get()});
        case PanelType::TournamentEntry:
            return FirstOf({Ann->The<TournamentEntryPanel>().View.Arenas->RowOf(0)});
        case PanelType::RoundEntry:
            return FirstOf({Ann->The<RoundEntryPanel>()
                                .FirstByKeys()
                                ->Object()
                                .FindObject("Play")
                                ->Find<Engine::Widget>()});
        default: return nullptr;
        }
    }
    // The order matters: first the screen stands still, then the server's answers arrive, then the
    // layout makes rows from them. Without the rows, looking for the first arena or round would
    // find nothing to press.
    void WaitUntilCalm() {
        Must(WaitFor([this] { return IsCalm(); }), "a screen");
        WaitForAnswers();
        Ann->Wait(0.5);
        Game->World().Get<Engine::Interface>().Layout(); // its lists have rows from now on
    }
    // Waits before each look at the panel, so that Back isn't called in the middle of an
    // animation.
    void GoHome() {
        for (WaitUntilCalm(); !IsOpen(PanelType::Main); WaitUntilCalm()) Lobby().Back();
    }
    // Goes on until he sits at a table, to which every search leads.
    void ReachTable() {
        std::string way;
        const auto isThere = [this] { return Ann->Scene() == "Match" && Ann->Match().IsGameStarted; };
        const auto begins = [&] { return Lobby().CurrentPanel()->PanelType == PanelType::Transition; };
        // Forty presses are allowed. The way collects the screen and the button of each, such as
        // "Main Play, ", so that a failure tells where he went in circles.
        for (int presses = 0; !isThere(); ++presses) {
            Must(presses < 40, "a match, by " + way);
            WaitUntilCalm();
            // Noted before the press, which may already change the panel; the question below is
            // whether he pressed something on the round's screen.
            const PanelType screen = Lobby().CurrentPanel()->PanelType;
            const Engine::Widget *next = WhatHeWants();
            if (!next) next = WhatLeadsToAMatch();
            way += std::string(NameOf(screen)) + " " + (next ? next->Object().Name : "Back") + ", ";
            next ? Ann->Tap(*next) : Lobby().Back();
            Ann->Wait(0.5);
            // Once a search or a match has begun, no calm lobby will come, so another round would
            // wait for it in vain. The scene is asked before begins(), which needs a lobby.
            const bool searches = screen == PanelType::RoundEntry && next;
            if (searches || Ann->Scene() == "Match" || begins())
                Must(WaitFor(isThere, 40), "a match after " + way);
        }
    }
    // Both clocks must move: Ann's waiting runs only the game, and the server compares with its
    // own time. The result is then sent over the match's line instead of being played out.
    void EndMatch() {
        Ann->Wait(12); // quicker ones wouldn't be believed
        Server.Pass(std::chrono::seconds(12));
        Ann->Match().Line().SendGameResult(
            {He.Wins ? GameResultType::Player1Win : GameResultType::Player2Win});
        BackToLobby();
    }
    // Needs a table where the lesson is running, and returns in the lobby after the match against
    // the computer.
    void PassLesson() { // and the match that follows it
        const auto canShoot = [this] { return Ann->Match().Cue->IsCueEnabled(); };
        Must(WaitFor(canShoot), "the lesson's shot");
        Ann->Touch(Engine::TouchPhase::Began, {900, 300}); // ends the demonstration
        Ann->Match().GameCameraManager->SetCueCameraOrbitSyncX(69.43);
        Ann->Wait(0.1);
        Ann->Touch(Engine::TouchPhase::Ended, {900, 300});
        Ann->Match().Cue->Hit(0.5);
        Must(WaitFor([this] { return Game->World().FindComponent<LessonEnd>(); }), "the lesson's end");
        const auto view = [this] {
            return Ann->Match().GameCameraManager->GetCurrentCamera()->Object().Transform.Position();
        };
        // The view is taken now and again after six seconds; less than one unit between them means
        // that the camera has stayed where it was.
        const Engine::Vector3 place = view();
        Ann->Wait(6); // the balls come to rest
        EXPECT_LT(distance(view(), place), 1) << "he is being congratulated";
        // In this order, as each button is waited for until it can be pressed, and Play comes
        // before the pack.
        for (const auto &button : {Ann->The<LessonEnd>().Done.Play, Ann->The<LessonEnd>().Pack.Claim}) {
            Must(WaitFor([&] { return Ann->CanPress(*button); }), button->Object().Name);
            Ann->Tap(*button);
        }
        // This match starts without his choosing it. IsVersusAI is asked as well because the
        // lesson, too, is a started match in the scene "Match".
        const auto hasBegun = [this] {
            return Ann->Scene() == "Match" && Ann->Match().IsVersusAI && Ann->Match().IsGameStarted;
        };
        Must(WaitFor(hasBegun), "the first match");
        EndMatch();
    }
};
} // namespace

TEST_P(FirstEvening, LeadsFromOneRankedMatchToTheNext) {
    BeginAsNewcomer();
    ReachTable();
    if (Ann->Match().IsTutorial) {
        PassLesson();
        ReachTable();
    }
    for (int match = 1; match <= 3; ++match) {
        SCOPED_TRACE(match);
        EXPECT_EQ(Connection().PlayerData->MatchData->Bet, Bet::Ranked);
        // A ranked match takes one energy on entering, so 4, 3 and 2 are left at the three tables,
        // and neither the lesson nor the match after it may have cost any.
        EXPECT_EQ(Shown().EnergyCount, 5 - match);
        // The third match is only looked at; reaching it shows that the second one led on.
        if (match == 3) break;
        EndMatch();
        // PlaysOn goes on from the panel where the match left him, the others from the home
        // screen.
        if (He.Habit != Habit::PlaysOn) GoHome();
        ReachTable();
    }
    EXPECT_THAT(Complaints, testing::IsEmpty());
}
// The last argument makes the names part of the tests' names, so they must differ and may hold
// only letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, FirstEvening,
                         testing::Values(Newcomer{"WhoObeysAndWins", Habit::Obeys, true},
                                         Newcomer{"WhoObeysAndLoses", Habit::Obeys, false},
                                         Newcomer{"WhoPressesPlayAndLoses", Habit::PressesPlay, false},
                                         Newcomer{"WhoPlaysOnAndWins", Habit::PlaysOn, true},
                                         Newcomer{"WhoPlaysOnAndLoses", Habit::PlaysOn, false},
                                         Newcomer{"WhoSkipsTheLessonAndWins", Habit::SkipsLesson, true},
                                         Newcomer{"WhoSkipsAndLoses", Habit::Skips, false},
                                         Newcomer{"WhoSkipsAllAndWins", Habit::SkipsAll, true}),
                         [](const auto &one) { return std::string(one.param.Name); });
