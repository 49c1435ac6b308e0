#pragma once
#include "engine/core/Event.h"
#include "foundation/VantikBehaviour.h"
#include "table/ControlLesson.h"
#include "table/Forward.h"
#include "table/TableState.h"
#include <string>

namespace Ordova {

// The match as its table sees it: what balls, cue and cameras ask of it, and what they tell it. The game
// manager derives from it. A match scene has one; parts that nobody introduces find it with FindComponent.
//
// A shot goes one way: power bar, V2Cue::Hit, HitCueBall, V2CueBall::Hit, and back by the reports below.
class TableMatch : public VantikBehaviour, public virtual TableState {
public:
    // Round the table; its parts reach each other through these. Set by whoever builds the scene.
    Engine::Ref<V2Cue> Cue;
    Engine::Ref<V2CameraManager> GameCameraManager;
    Engine::Ref<IngameAudioManager> GameAudioManager;
    Engine::Ref<WebApiConnection> WebConnection; // once the match is created

    bool IsGameStarted = false, IsGameOver = false;
    bool WantsPreciseAim = false; // the player switched it on
    bool PreciseAimOn = false;    // so, or the aim line meets a ball that may be hit

    Engine::Event<Engine::SceneObject &> BallPocketed; // an object ball, after the judge knows
    Engine::Event<double> RenderScaleUpdated;          // the table stands
    double RenderScaleMultiplier() const { return mRenderScaleMultiplier; } // metres a unit
    void SetRenderScaleMultiplier(double scale);                            // by the table

    std::vector<Ball> BallsOnTable() const; // without cue balls

    // --- Who plays ---
    virtual SettingsManager &GameSettingsManager() const = 0; // of this device's player
    virtual bool IsItMyTurn() const = 0;           // this device's player's; nobody's before the match starts
    virtual bool IsSomebodyHereToPlay() const = 0; // a person at this device has the turn
    virtual bool IsAvailableToPlay() const = 0;    // and may aim and shoot now
    virtual bool IsFirstTurn() const = 0;
    virtual bool IsBreakShot() const = 0;                               // also where nobody judges
    virtual bool CanHitBall(const Engine::SceneObject &ball) const = 0; // first, by the player at the table
    virtual const ControlLesson &Lesson() const = 0;

    // --- What he does ---
    virtual void HitCueBall(const OrdovaNetwork::HitBallData &shot) = 0;
    virtual void SendCueSync(const OrdovaNetwork::CueSyncData &pose) = 0;   // while he aims
    virtual void ShowViewName(const std::string &name, double seconds) = 0; // of a camera, at once

    // --- What the balls do, in the order in which it happens ---
    virtual void InformCueBallHit(Engine::SceneObject &other, Engine::SceneObject &self) = 0;
    // The cue ball lay touching that ball, and the stroke doesn't drive into it.
    virtual void InformPlayedAwayFrom(Engine::SceneObject &ball) = 0;
    virtual void InformCueBallHitRails() = 0;
    virtual void InformBallHitRails(Engine::SceneObject &ball) = 0;
    virtual void InformCueBallPocketed() = 0;
    virtual void InformBallPocketed(Engine::SceneObject &ball) = 0;
    virtual void InformCueBallJumpOffTable() = 0;
    virtual void InformBallJumpOffTable(Engine::SceneObject &ball) = 0;

private:
    double mRenderScaleMultiplier = 1;
};

} // namespace Ordova
