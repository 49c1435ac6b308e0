/*
 * Runs a computer player's turn from resting balls to the stroke. BeginTurn keeps the turn as a
 * function and starts it; PlayTurn waits for the balls, lets GenerateShot search while the cue
 * drifts towards the latest find, and Shoot adds the miss of the level, moves the cue and hits. A
 * warning from the clock starts the turn again without a search. Searches use Try, which plays
 * shots on one shared trial and spreads the work over frames through mWork. A planned place for
 * the cue ball, once set, replaces its real one in what the agent sees.
 */
#include "ai/VantikAgent.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "foundation/Extensions.h"
#include "foundation/Logger.h"
#include "match/V2PlayerInfo.h"
#include "match/V2VantikGameManager.h"
#include "protocol/MatchData.h"
#include "protocol/UserData.h"
#include "table/V2Ball.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include "table/V2CueBall.h"
#include "table/V2MouseOrbiter.h"
#include "table/V2PowerController.h"
#include <algorithm>

namespace Ordova {
using Engine::Random;
using Engine::Vector3;
constexpr int WorkAFrame = 80'000;    // a millisecond or two of one core
constexpr int WorkToJudge = 150;      // what a trial has led to, for each ball
constexpr double LongestSearch = 5;   // seconds
constexpr double LookSpeed = 1.5;     // at which the cue follows a thought: share of the way, a second
constexpr double HastySeconds = 0.25; // to aim, and again to draw back, when the clock has warned

// One table for all agents, built at the first call and returned by reference, so a change to it
// counts for agents initialized afterwards.
AiPresiceLevelOverridable &VantikAgent::OverridableAiLevels() {
    static AiPresiceLevelOverridable levels = AiPresiceLevelOverridable::BuiltIn();
    return levels;
}

void VantikAgent::Initialize(const VantikAgentStats &stats, V2VantikPlayer &player) {
    mGameManager = Object().Find<V2VantikGameManager>();
    mPlayer = &player;
    mCueBall = player.PlayerCueBall;
    mCueBallIndex =
        int(std::ranges::find(Match().Balls, JudgedMatch::Ball(mCueBall->Object())) - Match().Balls.begin());
    mTrial = std::make_unique<ShotTrial>(Match().TheGameType);
    AgentStats = stats;
    const PlayerData &person = *Match().WebConnection->PlayerData;
    // The computer's own rating for this match goes first; without one it plays at the level of
    // the person's rating.
    const double elo = person.MatchData->ComputerElo.value_or(person.UserData->Elo);
    Level = OverridableAiLevels().LevelFor(Match().TheGameType, elo);
    Logger::Log("Current Ai Level is " + Level.LevelName, LogLevel::Debug_1);

    const bool isLeft = mPlayer == Match().GamePlayerManager->ThisPlayer();
    (isLeft ? Match().LeftPlayerInfo : Match().RightPlayerInfo)
        ->TurnTimer.OnTimerAboutToExpire.Add(this, &VantikAgent::TimerAboutToExpire);
    Match().OnCueTurnChanged.Add(this, [this](int) { mIsLate = false; });
}

// ---- The course of a turn ----

void VantikAgent::BeginNormalTurn() {
    // Cleared here and not in StartTurn: when the clock restarts the turn, a shot that was already
    // found is kept.
    mHasShot = false;
    BeginTurn([this] { return PlayTurn(); });
}

void VantikAgent::BeginTurn(std::function<Engine::Routine()> turn) {
    mTurn = std::move(turn);
    StartTurn();
}
void VantikAgent::StartTurn() {
    mPlannedPlace.reset();
    Start(mTurn());
}

void VantikAgent::TimerAboutToExpire() {
    mIsLate = true;
    if (!mTurn || !IsMyTurn()) return;
    // The running turn has to stop first, or two of them would move the cue and shoot. The new one
    // sees mIsLate and goes straight to the shot.
    StopAll();
    StartTurn();
}

Engine::Routine VantikAgent::PlayTurn() {
    co_await Engine::Until([this] {
        return Match().AreBallsResting && Match().CheckBallsResting() &&
               mCueBall->BallScript().IsBallTouchingTheTable();
    });
    // Gives the cue something to turn to, and a shot to play if the search finds none in time.
    if (!mHasShot) LastGeneratedShot = GetPlainShot();
    if (!mIsLate) {
        mYaw = Match().Cue->transform().EulerAngles().y;
        PoseCue(mYaw, 0, {0, 0});
        co_await SearchShot();
    }
    co_await Shoot();
}

// Meanwhile the cue rests for a moment, then turns to what it thinks of.
Engine::Routine VantikAgent::SearchShot() {
    constexpr const char *name = "GenerateShot";
    mWork = WorkAFrame;
    // Runs beside this routine, under a name by which it can be watched and stopped. The loop
    // reads LastGeneratedShot anew in each frame, so the cue follows as soon as Found replaces it.
    Start(GenerateShot(), name);
    co_await Engine::Seconds(GetTurnStartDelay());
    for (double time = 0; IsRunning(name) && time < LongestSearch; time += World().FrameTime()) {
        const Vector3 way = LastGeneratedShot.CueTarget - CueBallPlace();
        mYaw = Engine::LerpAngle(mYaw, Engine::ToEuler(Engine::LookRotation(way)).y,
                                 World().FrameTime() * LookSpeed);
        PoseCue(mYaw, 0, {0, 0});
        co_await Engine::NextFrame();
    }
    // After five seconds the search is cut off, and the last shot found, or else the plain one, is
    // played.
    Stop(name);
}

void VantikAgent::Found(const AgentShotStats &shot) {
    LastGeneratedShot = shot;
    mHasShot = true;
}

Engine::Routine VantikAgent::Shoot() {
    const AgentShotStats shot = LastGeneratedShot;
    const double miss = Sides[Random::Range(0, 2)] * MissOf(shot);
    // The miss is settled before the cue moves, and the yaw is taken from the hit itself, so the
    // cue is seen to point where the ball will really go.
    const OrdovaNetwork::HitBallData hit = MakeHit(shot, AiLevelTweak(shot, miss));
    const double yaw = Engine::ToEuler(Engine::LookRotation(hit.ForceDirection)).y;
    if (mIsLate) {
        co_await RotateCueToTarget(yaw, HastySeconds);
        PoseCue(yaw, shot.Power, shot.Spin);
        co_await Engine::Seconds(HastySeconds);
    } else
        co_await Action(shot, yaw);
    EndTurn();
    // The turn may have passed to the other player during the waits above.
    if (IsMyTurn()) Match().ApplyHitCueBall(hit);
}

Engine::Routine VantikAgent::RotateCueToTarget(double yaw, double seconds, bool hesitates) {
    const int stretches = hesitates ? 3 : 1;
    const double start = mYaw;
    for (int stretch = 0; stretch < stretches; ++stretch) {
        if (stretch > 0 && Random::Range(0, 2) > 0) co_await Rest();
        // In 1.5 seconds without hesitation the pace is 1 / 1.5, one stretch for the whole turn.
        // With it each of three stretches takes from 0.5 to 1 second, so the turn can last twice
        // as long, rests not counted.
        const double pace = stretches / seconds * (hesitates ? Random::Range(0.5, 1.) : 1);
        for (double share = 0; share < 1;) {
            share = std::min(1., share + World().FrameTime() * pace);
            // Easing covers the whole turn, not each stretch: a quarter of the way gives 0.0625 *
            // 2.5, about 0.16 of the angle, and half gives exactly half.
            const double way = (stretch + share) / stretches;
            mYaw = Engine::LerpAngle(start, yaw, way * way * (3 - 2 * way)); // eased at both ends
            PoseCue(mYaw, 0, {0, 0});
            co_await Engine::NextFrame();
        }
    }
}

void VantikAgent::PoseCue(double yaw, double power, Engine::Vector2 spin) {
    const V2Cue &cue = *Match().Cue;
    const Engine::Quaternion level = Engine::FromEuler({0, yaw, 0});
    const double pitch = cue.ElevationOverObstacles(level * Engine::Forward);
    const Engine::Quaternion rotation = Engine::FromEuler({pitch, yaw, 0});
    // In the cue's own frame: spin shifts the tip across the ball, and power draws it back from
    // its first distance.
    const Vector3 tip{spin.x * cue.MarkerLimit, spin.y * cue.MarkerLimit + cue.MarkerBottomShift,
                      -cue.CueOrbiter->FirstDistance() - power * cue.MaxDistance};
    const Vector3 position = CueBallPlace() + rotation * tip;
    Match().ApplyCueSync({position, rotation, power, spin});
    Match().GameCameraManager->SetCueCameraOrbitSyncX(yaw);
}

// ---- The shot ----

// Close to a ball the cue would point far aside: nobody strays like that.
Vector3 VantikAgent::AiLevelTweak(const AgentShotStats &shot, double miss) const {
    constexpr double mostOfCue = 4; // degrees
    const Vector3 missed =
        shot.DegreePos + TransformExtensions::RotateYDegree(shot.CueTarget - shot.DegreePos, miss);
    const Vector3 place = CueBallPlace(), way = shot.CueTarget - place;
    const double ofCue = Engine::SignedAngle(way, missed - place, Engine::Up);
    return place + TransformExtensions::RotateYDegree(way, std::clamp(ofCue, -mostOfCue, mostOfCue));
}

OrdovaNetwork::HitBallData VantikAgent::MakeHit(const AgentShotStats &shot, Vector3 target) const {
    const V2Cue &cue = *Match().Cue;
    const Vector3 direction = Engine::Normalized(TransformExtensions::Get2DPosition(target - CueBallPlace()));
    // An obstacle that raises the cue takes force from the level direction: at 60 degrees half of
    // it is left. The direction is therefore not always of length 1.
    const double level = std::cos(cue.ElevationOverObstacles(direction) * Engine::DegreesToRadians);
    return {direction * level, {shot.Spin, 0}, cue.PowerOf(shot.Power)};
}

Engine::RoutineOf<ShotOutcome> VantikAgent::Try(AgentShotStats shot, ShotTrial::End end, ShotTrial::Care care,
                                                double miss) {
    // There is one trial for the agent, so a second Try must not begin before this one has
    // answered.
    mTrial->Begin(Balls(), mCueBallIndex, MakeHit(shot, AiLevelTweak(shot, miss)), end, care);
    while (!mTrial->Run(mWork)) co_await HasWorked(0);
    // Judging is charged in advance: 22 balls cost 3300. If that makes mWork negative, the next
    // Run returns at once and waits for a new frame.
    mWork -= WorkToJudge * int(Match().Balls.size());
    co_return mTrial->Outcome();
}

Engine::Routine VantikAgent::HasWorked(int work) {
    mWork -= work;
    if (mWork >= 0) co_return;
    co_await Engine::NextFrame();
    // Set anew rather than added to, so work beyond the last frame's share is not carried over.
    mWork = WorkAFrame;
}

// ---- What it knows ----

Vector3 VantikAgent::CueBallPlace() const {
    return mPlannedPlace.value_or(mCueBall->transform().Position());
}

BallPlaces VantikAgent::Balls() const {
    BallPlaces places;
    for (const auto &ball : Match().Balls)
        places.push_back(ball->Find<V2Ball>()->State() == BallState::OnTable
                             ? std::optional(ball->Transform.Position())
                             : std::nullopt);
    // Comes last, so that a cue ball in hand has a place even while it is not on the table.
    if (mPlannedPlace) places[mCueBallIndex] = mPlannedPlace;
    return places;
}

BallSet VantikAgent::BallsOn() const {
    BallSet on;
    for (size_t i = 0; i < Match().Balls.size(); ++i) {
        const Engine::SceneObject &ball = *Match().Balls[i];
        on[i] = int(i) != mCueBallIndex && ball.Find<V2Ball>()->State() == BallState::OnTable &&
                Match().GameRules->CanHitBall(ball);
    }
    return on;
}

double VantikAgent::MaxPower() const {
    return V2PowerController::GetPowerPercentageFromStat(mPlayer->PlayerItemStatData.Power);
}

bool VantikAgent::IsMyTurn() const {
    return Match().GamePlayerManager->CurrentPlayer() == mPlayer;
}

double VantikAgent::GetRandomActionDelay() const {
    return Random::Range(AgentStats.ActionDelayInterval[0], AgentStats.ActionDelayInterval[1]);
}

bool VantikAgent::PosesAsPerson() const {
    return mPlayer->Type == V2VantikPlayer::PlayerControllerType::AIFromDatabase;
}

} // namespace Ordova
