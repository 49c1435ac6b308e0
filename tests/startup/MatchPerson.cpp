#include "startup/MatchPerson.h"
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "foundation/ui/PowerMeter.h"
#include "match/BallInHand.h"
#include "match/SnookerFreeBall.h"
#include "match/V2EightballReposition.h"
#include "match/V2PlayerInfo.h"
#include "match/V2SnookerReposition.h"
#include "match/rules/SnookerRules.h"
#include "match_ui/IngameHUD.h"
#include "match_ui/IngameMenu.h"
#include "match_ui/IngameMessageBox.h"
#include "match_ui/IngameUIManager.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"
using namespace Ordova;
using Engine::TouchPhase;
using Engine::Vector2;
using Engine::Vector3;

bool MatchPerson::MayShoot() {
    V2VantikGameManager &match = Match();
    return match.Cue->IsCueEnabled() && match.IsAvailableToPlay() && match.Cue->MouseAimEnabled &&
           CanPress(*match.IngameUIManager->Hud->View.Power);
}
bool MatchPerson::IsAsked() {
    V2VantikGameManager &match = Match();
    if (!match.IsGameStarted || match.IsGameOver) return false;
    if (match.SnookerFreeBall && match.SnookerFreeBall->IsActive()) return true;
    return match.IsRepositionActive() ? match.AreBallsResting : MayShoot();
}

std::string MatchPerson::Situation() {
    const V2VantikGameManager &match = Match();
    const IngameUIManager &screen = *match.IngameUIManager;
    const std::pair<const char *, int> facts[] = {
        {"game", int(match.TheGameType)},
        {"kind", int(match.TheMatchType)},
        {"state", match.GameStateManager->CurrentState()},
        {"turn", match.GameStateManager->TurnNumber},
        {"over", match.IsGameOver},
        {"rest", match.AreBallsResting},
        {"approved", match.SyncApproved},
        {"placing", match.IsRepositionActive()},
        {"cue ball", int(match.WhiteBall->BallState())},
        {"cue enabled", match.Cue->IsCueEnabled()},
        {"may aim", match.Cue->MouseAimEnabled},
        {"may shoot", screen.HasInteraction()},
        {"power bar", CanPress(*screen.Hud->View.Power)},
        {"left clock", int(screen.LeftPlayerInfo->TurnTimer.TimeLeft())},
        {"right clock", int(screen.RightPlayerInfo->TurnTimer.TimeLeft())},
        {"panels", int(screen.OpenPanels.size())},
        {"camera", int(match.GameCameraManager->CurrentCameraType())}};
    std::string text;
    for (const auto &[name, value] : facts) text += std::string(name) + " " + std::to_string(value) + ", ";
    return text;
}

void MatchPerson::Play() {
    V2VantikGameManager &match = Match();
    if (match.SnookerFreeBall && match.SnookerFreeBall->IsActive()) return Nominate();
    ShotChooser chooser(match);
    if (match.IsRepositionActive()) return PlaceCueBall(chooser.Place());
    ShotChooser::Shot shot = chooser.Choose();
    if (Engine::Random::Value() < Carelessness)
        shot.Direction = Engine::AngleAxis(Engine::Random::Range(0., 360.), Engine::Up) * Engine::Forward;
    const int turn = match.GameStateManager->TurnNumber;
    Aim(shot.Direction);
    if (match.GameStateManager->TurnNumber != turn) return; // the clock was quicker
    Pull(shot.Pull);
    if (match.GameStateManager->TurnNumber == turn) EXPECT_FALSE(match.AreBallsResting) << Situation();
    ++Shots;
}

Vector2 MatchPerson::OnScreen(Vector3 place) {
    const V2VantikGameManager &match = Match();
    return Vector2(
        match.GameCameraManager->TopCamera()->WorldToScreen(place * match.RenderScaleMultiplier()));
}

void MatchPerson::PlaceCueBall(Vector3 place) {
    V2VantikGameManager &match = Match();
    const BallInHand &hand =
        match.EightballRep ? static_cast<BallInHand &>(*match.EightballRep) : *match.SnookerRep;
    const int turn = match.GameStateManager->TurnNumber;
    EXPECT_EQ(match.GameCameraManager->CurrentCameraType(), V2CameraType::TopCam) << Situation();
    Drag(OnScreen(hand.MarkerPosition()), OnScreen(place));
    if (hand.IsActive()) Tap(OnScreen(hand.MarkerPosition())); // the marker went only so far
    if (match.GameStateManager->TurnNumber == turn) EXPECT_FALSE(hand.IsActive()) << Situation();
    ++Placements;
}

void MatchPerson::Nominate() {
    const auto &judge = dynamic_cast<SnookerRules &>(*Match().GameRules);
    Tap(OnScreen(judge.FreeBallSelectables.front()->transform().Position()));
    ++Nominations;
}

double MatchPerson::AimError(Vector3 direction) {
    return Engine::SignedAngle(Match().Cue->ForceDirection, direction, Engine::Up);
}

Vector2 MatchPerson::FreePlaceNear(Vector2 wanted) {
    const auto &screen = Game.World().Get<Engine::Screen>();
    Vector2 best(0);
    double nearest = 1e9;
    for (double x = 0.1; x < 0.9; x += 0.04) // with room to drag
        for (double y = 0.1; y < 0.9; y += 0.06) {
            const Vector2 place(x * screen.Width(), y * screen.Height());
            if (const double away = distance(place, wanted); away < nearest && IsFree(place)) {
                nearest = away;
                best = place;
            }
        }
    return best;
}

// Points where the aim shall go, then drags until the aim line is there. He doesn't know how far a drag turns
// the cue, and finds out while he drags.
void MatchPerson::Aim(Vector3 direction) {
    constexpr double Good = 0.01, Goodish = 0.3; // degrees
    constexpr int Drags = 12, Moves = 60;
    const V2VantikGameManager &match = Match();
    const auto &screen = Game.World().Get<Engine::Screen>();
    const int turn = match.GameStateManager->TurnNumber;
    const bool above = match.GameCameraManager->CurrentCameraType() == V2CameraType::TopCam;
    const Vector3 place = match.Cue->TheCueBall->transform().Position();
    const Vector2 ball = OnScreen(place), ahead = normalize(OnScreen(place + direction) - ball),
                  middle(screen.Width() / 2., screen.Height() / 2.);
    const Engine::Widget &precise = *match.IngameUIManager->Hud->View.Precise;
    for (int drag = 0; drag < Drags && std::abs(AimError(direction)) > Good; ++drag) {
        if (match.GameStateManager->TurnNumber != turn) return; // the clock was quicker
        const double error = AimError(direction);
        const bool far = std::abs(error) > 5;
        if (far ? precise.On : drag > 0 && !match.PreciseAimOn) Tap(precise);
        const Vector2 start = !above      ? middle - Vector2(std::copysign(0.3 * screen.Width(), error), 0)
                              : drag == 0 ? ball + ahead * 300.
                              : far       ? ball + normalize(middle - ball + 0.1) * 150.
                                          : 2. * middle - ball;
        Vector2 finger = FreePlaceNear(start);
        Touch(TouchPhase::Began, finger);
        double gain = 0.03; // degrees a pixel
        for (int move = 0; move < Moves; ++move) {
            const double before = AimError(direction);
            const double pixels = std::round(std::clamp(before / gain, -40., 40.));
            const Vector2 away = finger - ball; // round the ball, clockwise; from behind it, to the right
            const Vector2 next =
                finger + (above ? normalize(Vector2(away.y, -away.x)) : Vector2(1, 0)) * pixels;
            if (pixels == 0 || next.x < 0 || next.y < 0 || next.x > screen.Width() ||
                next.y > screen.Height())
                break;
            Touch(TouchPhase::Moved, finger = next);
            const double turned = (before - AimError(direction)) / pixels;
            if (turned > 1e-4) gain = turned;
        }
        Touch(TouchPhase::Ended, finger);
    }
    if (match.GameStateManager->TurnNumber == turn)
        EXPECT_LT(std::abs(AimError(direction)), Goodish) << Situation();
}

void MatchPerson::Pull(double power) {
    const PowerMeter &bar = *Match().IngameUIManager->Hud->View.Power;
    EXPECT_TRUE(CanPress(bar));
    const Vector2 top = bar.ToScreen({bar.Bounds().Width / 2, 30});
    const double way = bar.Length() * power * Game.World().Get<Engine::Screen>().PixelsPerUnit();
    Drag(top, top - Vector2(0, way));
}

void MatchPerson::Leave() {
    const IngameUIManager &screen = *Match().IngameUIManager;
    const auto press = [this](const Engine::Widget &button) {
        EXPECT_TRUE(WaitFor([&] { return CanPress(button); }, 2));
        Tap(button);
    };
    press(*screen.Hud->View.Menu);
    press(*screen.Menu->View.Leave);
    press(*screen.MessageBox->View.First);
}
