#include "backend/WebApiConnection.h"
#include "engine/math/Random.h"
#include "foundation/SettingsManager.h"
#include "match/V2PlayerInfo.h"
#include "match/V2PracticeMode.h"
#include "match/V2PracticeReposition.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/V2PracticeController.h"
#include "startup/WholeGame.h"
#include "table/V2Ball.h"
#include "table/V2SpinController.h"
using namespace Ordova;
using Engine::Random;
using Engine::TouchPhase;
using Engine::Vector2;

namespace {
// Three fingers, a keyboard and a world that know no manners.
class RestlessHands {
public:
    explicit RestlessHands(GameApplication &game) : mGame(game), mInput(game.World().Get<Engine::Input>()) {
        game.World().Draw = nullptr;
    }

    void Frame() {
        for (int finger = 0; finger < 3; ++finger) Use(finger);
        if (Happens(0.2)) Press();
        if (Happens(0.2)) Change();
        mGame.Advance(1 / 60.);
    }
    void Rest() {
        for (int finger = 0; finger < 3; ++finger)
            if (std::exchange(mDown[finger], false))
                mInput.ReportTouch(finger, TouchPhase::Ended, mAt[finger]);
        for (int key = 0; key < int(Engine::Key::Count); ++key) mInput.ReportKey(Engine::Key(key), false);
        mGame.Advance(0.5);
    }

private:
    bool Happens(double timesASecond) const { return Random::Value() < timesASecond / 60; }

    void Use(int finger) {
        const auto &screen = mGame.World().Get<Engine::Screen>();
        if (!mDown[finger]) {
            if (!Happens(finger ? 0.5 : 2)) return;
            mAt[finger] = {screen.Width() * Random::Value(), screen.Height() * Random::Value()};
            if (Random::Value() < 0.6) mAt[finger] = SomeButton(mAt[finger]);
            mDown[finger] = true;
            mPace[finger] =
                Vector2(Random::Range(-20., 20.), Random::Range(-20., 20.)) * double(Random::Range(0, 2));
            mInput.ReportTouch(finger, TouchPhase::Began, mAt[finger]);
        } else if (Happens(4)) {
            mDown[finger] = false;
            mInput.ReportTouch(finger, Random::Value() < 0.9 ? TouchPhase::Ended : TouchPhase::Cancelled,
                               mAt[finger]);
        } else if (mPace[finger] != Vector2(0)) {
            mInput.ReportTouch(finger, TouchPhase::Moved, mAt[finger] += mPace[finger]);
        }
    }
    Vector2 SomeButton(Vector2 otherwise) const {
        std::vector<Engine::Selectable *> buttons;
        mGame.World().Root().FindAll(buttons);
        std::erase_if(buttons, [](auto *button) { return !button->Object().Active(); });
        if (buttons.empty()) return otherwise;
        const Engine::Rect place = buttons[Random::Range(0, int(buttons.size()))]->ScreenRect();
        return {place.X + place.Width / 2, place.Y + place.Height / 2};
    }
    void Press() {
        const auto key = Engine::Key(Random::Range(0, int(Engine::Key::Count)));
        mInput.ReportKey(key, !mInput.Held(key));
    }
    void Change() {
        auto &connection = *mGame.World().FindComponent<WebApiConnection>();
        auto *match = mGame.World().FindComponent<V2VantikGameManager>();
        switch (Random::Range(0, 7)) {
        case 0: return connection.SettingsManager->ApplyLanguage(LanguageSetting(Random::Range(0, 2)));
        case 1: return connection.SettingsManager->SaveAndApplyVideoSetting(Random::Range(0, 3));
        case 2:
            return mGame.World().Get<Engine::Screen>().Resize(Random::Range(1200, 2000), 900); // 4:3 to 20:9
        case 3: return mGame.World().Frame(Random::Range(0.02, 3.)); // the machine was busy
        case 4: return mInput.ReportWheel(Random::Range(-3, 4));
        default: // the clock is about to run out
            if (match && match->IsGameStarted)
                for (auto &card : {match->LeftPlayerInfo, match->RightPlayerInfo})
                    if (card->TurnTimer.HasTime())
                        card->TurnTimer.Update(card->TurnTimer.TimeLeft() - Random::Range(0., 1.));
        }
    }

    GameApplication &mGame;
    Engine::Input &mInput;
    bool mDown[3] = {};
    Vector2 mAt[3], mPace[3];
};

struct RestlessHandsTest : WholeGame, testing::WithParamInterface<WholeGame::Discipline> {
    RestlessHands Child{Game};

    void Escape() {
        auto &input = Game.World().Get<Engine::Input>();
        input.ReportKey(Engine::Key::Escape, true);
        Ann.Wait(0.1);
        input.ReportKey(Engine::Key::Escape, false);
        Ann.Wait(0.6);
    }
    // After whatever happened, somebody can go on playing.
    void GoOn() {
        if (Ann.Scene() != "Match") return;
        ASSERT_TRUE(Ann.WaitFor([&] { return Ann.Match().IsGameStarted; }));
        V2VantikGameManager &match = Ann.Match();
        for (int i = 0; i < 4 && !match.IsGameOver && !match.IngameUIManager->OpenPanels.empty(); ++i)
            Escape();
        if (match.IsGameOver) return;
        if (match.IsPractice && match.GamePracticeMode->PracticeReposition->IsEnabled())
            Ann.Tap(*match.IngameUIManager->PracticeController->View.Move);
        if (match.IngameUIManager->SpinController->Overlay->ActiveSelf())
            Ann.Tap(Vector2(5, 400));      // beside it
        constexpr double LongestTurn = 90; // seconds, with its shot
        const auto turn = [&] { return match.GameStateManager->TurnNumber; };
        for (bool asked = false; !asked && !match.IsGameOver;) // the computer may pot many balls
            ASSERT_TRUE(Ann.WaitFor(
                [&, now = turn()] { return (asked = Ann.IsAsked()) || match.IsGameOver || turn() != now; },
                LongestTurn))
                << Ann.Situation();
        if (!match.IsGameOver) Ann.Play();
    }
};
} // namespace

TEST_P(RestlessHandsTest, DoNoHarm) {
    Enter(GetParam().ItsCard, &Views::Solo::Hotseat);
    const int rounds = 10;
    for (int round = 0; round < rounds; ++round) {
        for (int i = 0; i < 600; ++i) Child.Frame();
        Child.Rest();
        GoOn();
        ASSERT_FALSE(HasFailure()) << "round " << round;
        ASSERT_THAT(Complaints, testing::IsEmpty()) << "round " << round;
    }
}
INSTANTIATE_TEST_SUITE_P(Games, RestlessHandsTest, testing::ValuesIn(WholeGame::Disciplines),
                         [](const auto &info) { return info.param.Name; });
