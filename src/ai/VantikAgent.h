#pragma once
#include "ai/AgentNoiseMove.h"
#include "ai/AiPresiceLevelOverridable.h"
#include "ai/ShotTrial.h"
#include "ai/VantikAgentStats.h"
#include "match/MatchAgent.h"
#include "match/Forward.h"
#include "realtime/wire/ShotRecords.h"

namespace Ordova {

// A shot that an agent prepares.
struct AgentShotStats {
    Engine::Vector3 CueTarget{0}; // of the cue ball's centre: where it is to be at its first contact
    Engine::Vector3 DegreePos{0}; // a miss turns that point about this one
    double MissDistance = 0;      // units; the farther, the smaller the miss
    double Power = 0;             // of the cue's full power, 0 to 1
    Engine::Vector2 Spin{0};      // where the cue strikes the ball, as V2SpinController counts
    bool IsToScore = false;       // else it is only to be no foul
    double Ease = 0;              // 0 to 1: the easier it looks, the less it hesitates
};

// A computer's player. A turn: it looks at the table and tries shots out on a copy of it, a little in each
// frame, turning the cue towards the best so far; aims, with the error of its level; draws back and strikes.
// When the clock warns it plays the best that it has found, at once. A discipline's class finds the shots.
//
// It sits on the game manager's object, and plays for the player that Initialize names.
class VantikAgent : public MatchAgent {
public:
    static AiPresiceLevelOverridable &OverridableAiLevels(); // the built-in table, until another replaces it

    VantikAgentStats AgentStats;
    AiPreciseLevel Level;             // by the Elo of this device's player
    AgentShotStats LastGeneratedShot; // being prepared, or the last one played; without the miss

    virtual void Initialize(const VantikAgentStats &stats, V2VantikPlayer &player);

    void BeginNormalTurn() override;
    void BeginRepositionTurn() override {}
    void BeginFreeBallTurn() override {}

protected:
    // Starts a turn. If the clock warns before it has ended, it is started again, late.
    void BeginTurn(std::function<Engine::Routine()> turn);
    void EndTurn() { mTurn = nullptr; }

    // Looks for the best shot, with Found for each better one. It may be stopped at any time.
    virtual Engine::Routine GenerateShot() = 0;
    virtual AgentShotStats GetPlainShot() const = 0; // known at once: a safe one, if there is any
    void Found(const AgentShotStats &shot);

    // What the shot does if the first ball strays by so many degrees from its line.
    Engine::RoutineOf<ShotOutcome> Try(AgentShotStats shot, ShotTrial::End end, ShotTrial::Care care,
                                       double miss = 0);
    BallPlaces Balls() const;
    BallSet BallsOn() const; // those that may be hit first
    Engine::Vector3 CueBallPlace() const;
    double MaxPower() const; // that the player's cue allows, 0 to 1
    // Most degrees by which the ball strays from its line, for that MissDistance.
    double MissAngle(double distance) const;
    static constexpr double LikelyMisses[] = {-0.5, -0.28, -0.12, 0.12, 0.28, 0.5}; // shares of the most
    Engine::Wait Pause(double delays) const; // so many action delays; none once it is late
    bool IsMyTurn() const;

    V2VantikGameManager &Match() const { return *mGameManager; }

    V2VantikPlayer *mPlayer = nullptr;
    Engine::Ref<V2CueBall> mCueBall;
    int mCueBallIndex = 0;
    bool mIsLate = false;                         // the clock has warned in this turn
    std::optional<Engine::Vector3> mPlannedPlace; // of a cue ball in hand, while shots from there are tried

private:
    void StartTurn();
    void TimerAboutToExpire();
    Engine::Routine PlayTurn();
    Engine::Routine SearchShot();
    std::vector<AgentNoiseMove> GenerateNoiseMovement() const; // of one who poses as a person
    Engine::Routine Shoot();
    Engine::Routine RotateCueToTarget(double yaw, double speed); // speed: such turns a second
    // The point that it really aims at if the ball strays by so many degrees.
    Engine::Vector3 AiLevelTweak(const AgentShotStats &shot, double miss) const;
    OrdovaNetwork::HitBallData MakeHit(const AgentShotStats &shot, Engine::Vector3 target) const;
    void PoseCue(double yaw, double power, Engine::Vector2 spin);

    Engine::Ref<V2VantikGameManager> mGameManager;
    std::unique_ptr<ShotTrial> mTrial;
    std::function<Engine::Routine()> mTurn; // none between turns
    bool mHasShot = false;                  // LastGeneratedShot is of this turn
    int mWork = 0;                          // left for this frame
    double mYaw = 0;                        // of the cue
};

} // namespace Ordova
