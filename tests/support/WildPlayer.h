/*
 * Drives a match with random actions, to bring it into states that sensible play seldom reaches.
 * Play picks at most one action per frame from the match's state: nominate, place or shoot. Shots
 * go straight to HitCueBall, while the other two are touches on the table. An action that cannot
 * be done is skipped, and a later frame draws again.
 */
#pragma once
#include "engine/math/Random.h"
#include "engine/render/Camera.h"
#include "match/SnookerFreeBall.h"
#include "match/V2EightballReposition.h"
#include "match/V2SnookerReposition.h"
#include "match/rules/SnookerRules.h"
#include "match_ui/IngameUIManager.h"
#include "support/MatchWorld.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"
#include "table/V2SpinController.h"

// Plays a match for everybody at the screen as if there were no rules: shoots anywhere, with any power and
// spin, and drops the cue ball wherever it may lie.
class WildPlayer {
public:
    int Shots = 0;
    double FrameLength = 1 / 60.; // seconds

    WildPlayer(MatchWorld &world, Ordova::V2VantikGameManager &match) : mWorld(world), mMatch(match) {}
    virtual ~WildPlayer() = default;

    void Play() { // one frame
        if (mMatch.SnookerFreeBall && mMatch.SnookerFreeBall->IsActive())
            Nominate();
        else if (mMatch.IsRepositionActive() && mMatch.AreBallsResting)
            Place();
        else if (mMatch.Cue->IsCueEnabled() && mMatch.IsAvailableToPlay())
            Shoot();
        mWorld.Frame(FrameLength);
    }

protected:
    using Vector3 = Engine::Vector3;
    using Random = Engine::Random;
    // A derived player can replace the choice of shot and keep the rest of the play.
    virtual OrdovaNetwork::HitBallData ChooseShot() {
        return {AnyDirection(), AnySpin(), Random::Range(1., mMatch.Cue->MaxPower)};
    }

    MatchWorld &mWorld;
    Ordova::V2VantikGameManager &mMatch;

private:
    static Vector3 AnyDirection() {
        return Engine::AngleAxis(Random::Range(0., 360.), Engine::Up) * Engine::Forward;
    }
    Vector3 AnySpin() { // as far out as the best cue lets the dot go, and often up to there
        Ordova::V2SpinController &spin = *mMatch.IngameUIManager->SpinController;
        spin.UpdateSpinStat(10);
        const Vector3 dot = AnyDirection() * Random::Range(0., spin.ZoomCircleMax / 2);
        // The spin is set through the controller and read back from it, so the shot carries what
        // the controller made of the dot, not the raw random value.
        spin.MoveZoomDot({dot.x, dot.z});
        return spin.GetSpinPosition();
    }
    void Shoot() {
        mMatch.HitCueBall(ChooseShot());
        ++Shots;
    }
    void Place() {
        const Ordova::BallInHand &hand = mMatch.EightballRep
                                             ? static_cast<Ordova::BallInHand &>(*mMatch.EightballRep)
                                             : *mMatch.SnookerRep;
        // Draws from the rectangle around the area, which may be larger than the area itself, so
        // Confine then adjusts the place.
        const auto [least, most] = hand.Area().Around();
        Vector3 place{Random::Range(least.x, most.x), 0, Random::Range(least.y, most.y)};
        hand.Area().Confine(place);
        // On an occupied place nothing is tapped; the next call of Play tries another.
        if (hand.IsFree(place)) Tap(place);
    }
    // Needs at least one selectable ball.
    void Nominate() { Tap(mMatch.SnookerJudge->FreeBallSelectables.front()->transform().Position()); }
    void Tap(Vector3 place) {
        const Engine::Vector2 pixel(
            mMatch.GameCameraManager->TopCamera()->WorldToScreen(place * mMatch.RenderScaleMultiplier()));
        // The touch would go to the widget instead of the table, and might press something.
        if (mWorld.Interface.WidgetAt(pixel)) return; // a button lies there
        // Press and release get a frame each, so that the game notices both. These frames last
        // 1/60 second whatever FrameLength is.
        for (auto phase : {Engine::TouchPhase::Began, Engine::TouchPhase::Ended}) {
            mWorld.Input.ReportTouch(0, phase, pixel);
            mWorld.Frame(1 / 60.);
        }
    }
};
