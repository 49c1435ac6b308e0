#pragma once
#include "ai/AiPresiceLevelOverridable.h"
#include "ai/ShotTrial.h"
#include "ai/VantikAgentStats.h"
#include "match/Forward.h"
#include "match/MatchAgent.h"
#include "protocol/live/ShotRecords.h"

namespace Ordova {

// A shot that an agent prepares.
struct AgentShotStats {
    Engine::Vector3 CueTarget{0}; // of the cue ball's centre: where it is to be at its first contact
    Engine::Vector3 DegreePos{0}; // a miss turns that point about this one
    double MissDistance = 0;      // units; the farther, the smaller the angle
    double Power = 0;             // of the cue's full power, 0 to 1
    Engine::Vector2 Spin{0};      // where the cue strikes the ball, as V2SpinController counts
    bool IsToScore = false;       // else it is only to be no foul
    int TargetBall = -1;          // that is to be potted; -1: none
};

// A computer's player. A turn: it looks for a shot, a little in each frame, and what it finds it tries out on
// a copy of the table; aims, with the error of its level; sets spin and power and strikes. When the clock
// warns it plays the best that it has found, at once. A discipline's class finds the shots, and shows how
// they are made.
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

    // Looks for a shot, with Found for each better one. It may be stopped at any time.
    virtual Engine::Routine GenerateShot() = 0;
    virtual AgentShotStats GetPlainShot() const = 0; // known at once
    void Found(const AgentShotStats &shot);
    // Shows how somebody aims that way and sets spin and power. The stroke follows.
    virtual Engine::Routine Action(AgentShotStats shot, double yaw) = 0;
    virtual double GetTurnStartDelay() const = 0; // seconds in which it only looks

    // Waits for the next frame when this one has done its share. For a search that thinks for itself; Try
    // counts on its own.
    Engine::Routine HasWorked(int work);

    // What the shot does if the first ball strays by so many degrees from its line.
    Engine::RoutineOf<ShotOutcome> Try(AgentShotStats shot, ShotTrial::End end, ShotTrial::Care care,
                                       double miss = 0);
    OrdovaNetwork::HitBallData MakeHit(const AgentShotStats &shot, Engine::Vector3 target) const;
    BallPlaces Balls() const;
    BallSet BallsOn() const; // those that may be hit first
    Engine::Vector3 CueBallPlace() const;
    double MaxPower() const; // that the player's cue allows, 0 to 1
    // Degrees by which the ball can stray from its line: all that its level has, to one side or the other.
    static constexpr int Sides[] = {-1, 1};
    double MissOf(const AgentShotStats &shot) const { return Level.MissAt(shot.MissDistance); }
    double GetRandomActionDelay() const; // seconds
    bool PosesAsPerson() const;
    bool IsMyTurn() const;

    // In so many seconds. Who hesitates turns by stretches, each at its own speed and sometimes after a rest.
    Engine::Routine RotateCueToTarget(double yaw, double seconds, bool hesitates = false);
    void PoseCue(double yaw, double power, Engine::Vector2 spin);
    virtual Engine::Wait Rest() const { return Engine::NextFrame(); } // of one who hesitates

    V2VantikGameManager &Match() const { return *mGameManager; }

    V2VantikPlayer *mPlayer = nullptr;
    Engine::Ref<V2CueBall> mCueBall;
    int mCueBallIndex = 0;
    double mYaw = 0;                              // of the cue
    bool mIsLate = false;                         // the clock has warned in this turn
    std::optional<Engine::Vector3> mPlannedPlace; // of a cue ball in hand, while shots from there are tried

private:
    void StartTurn();
    void TimerAboutToExpire();
    Engine::Routine PlayTurn();
    Engine::Routine SearchShot();
    Engine::Routine Shoot();
    // The point that it really aims at if the ball strays by so many degrees.
    Engine::Vector3 AiLevelTweak(const AgentShotStats &shot, double miss) const;

    Engine::Ref<V2VantikGameManager> mGameManager;
    std::unique_ptr<ShotTrial> mTrial;
    std::function<Engine::Routine()> mTurn; // none between turns
    bool mHasShot = false;                  // LastGeneratedShot is of this turn
    int mWork = 0;                          // left for this frame
};

} // namespace Ordova
