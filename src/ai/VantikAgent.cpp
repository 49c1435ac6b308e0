#include "ai/VantikAgent.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/MatchData.h"
#include "backend/contracts/UserData.h"
#include "engine/core/World.h"
#include "engine/math/Random.h"
#include "foundation/Extensions.h"
#include "foundation/Logger.h"
#include "match/V2PlayerInfo.h"
#include "match/V2VantikGameManager.h"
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
constexpr int WorkAFrame = 80'000;  // a millisecond or two of one core
constexpr int WorkToJudge = 150;    // what a trial has led to, for each ball
constexpr double LongestSearch = 5; // seconds
constexpr double LookSpeed = 1.5;   // at which the cue follows a thought: share of the way, a second
constexpr double LateSpeed = 4;     // turns of the cue to an aim, a second
constexpr double PullSpeed = 1;     // full pulls, a second
// How long it aims and waits before the hardest and the easiest shot, against AgentStats.
constexpr double MostCare = 1.2, LeastCare = 0.5;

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
    StopAll();
    StartTurn();
}

Engine::Routine VantikAgent::PlayTurn() {
    co_await Engine::Until([this] {
        return Match().AreBallsResting && Match().CheckBallsResting() &&
               mCueBall->BallScript().IsBallTouchingTheTable();
    });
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
    Start(GenerateShot(), name);
    co_await Pause(1);
    for (double time = 0; IsRunning(name) && time < LongestSearch; time += World().FrameTime()) {
        const Vector3 way = LastGeneratedShot.CueTarget - CueBallPlace();
        mYaw = Engine::LerpAngle(mYaw, Engine::ToEuler(Engine::LookRotation(way)).y,
                                 World().FrameTime() * LookSpeed);
        PoseCue(mYaw, 0, {0, 0});
        co_await Engine::NextFrame();
    }
    Stop(name);
}

void VantikAgent::Found(const AgentShotStats &shot) {
    LastGeneratedShot = shot;
    mHasShot = true;
}

Engine::Routine VantikAgent::Shoot() {
    const AgentShotStats shot = LastGeneratedShot;
    const double miss = MissAngle(shot.MissDistance) * (Random::Value() - Random::Value());
    const OrdovaNetwork::HitBallData hit = MakeHit(shot, AiLevelTweak(shot, miss));
    const double yaw = Engine::ToEuler(Engine::LookRotation(hit.ForceDirection)).y;
    if (!mIsLate) {
        const std::vector<AgentNoiseMove> moves = GenerateNoiseMovement();
        for (const AgentNoiseMove &move : moves) {
            co_await Engine::Seconds(move.DelayBeforeAction);
            co_await RotateCueToTarget(yaw + move.CueRotationOffset, 1 / move.ActionTime);
        }
    }
    const double care = Engine::Lerp(MostCare, LeastCare, shot.Ease);
    const double speed = mIsLate ? LateSpeed : AgentStats.CueRotationSpeed / care;
    co_await RotateCueToTarget(yaw, speed);
    co_await Pause(2 * care);
    if (shot.Spin != Engine::Vector2(0)) {
        PoseCue(yaw, 0, shot.Spin);
        co_await Pause(1.5 * care);
    }
    for (double power = 0; power < shot.Power; power += World().FrameTime() * PullSpeed) {
        PoseCue(yaw, power, shot.Spin);
        co_await Engine::NextFrame();
    }
    PoseCue(yaw, shot.Power, shot.Spin);
    co_await Pause(0.75);
    EndTurn();
    if (IsMyTurn()) Match().ApplyHitCueBall(hit);
}

// A swing to near the aim, then up to three slow sweeps past it, to one side and the other.
std::vector<AgentNoiseMove> VantikAgent::GenerateNoiseMovement() const {
    if (mPlayer->Type != V2VantikPlayer::PlayerControllerType::AIFromDatabase) return {};
    double side = Random::Range(0, 2) * 2 - 1;
    std::vector<AgentNoiseMove> moves{{.CueRotationOffset = side * Random::Range(0.3, 1.),
                                       .ActionTime = Random::Range(0.1, 0.4),
                                       .DelayBeforeAction = Random::Range(0.3, 0.7)}};
    for (int sweeps = Random::Range(0, 4); sweeps > 0; --sweeps) {
        side = -side;
        moves.push_back({.CueRotationOffset = side * Random::Range(1., 4.),
                         .ActionTime = Random::Range(0.5, 1.2),
                         .DelayBeforeAction = Random::Range(1., 2.)});
    }
    return moves;
}

// By stretches, each with a speed of its own and sometimes a rest before it.
Engine::Routine VantikAgent::RotateCueToTarget(double yaw, double speed) {
    constexpr int stretches = 3;
    constexpr double restChance = 0.25;
    const double start = mYaw;
    for (int stretch = 0; stretch < stretches; ++stretch) {
        if (stretch > 0 && Random::Value() < restChance) co_await Pause(0.5);
        const double pace = stretches * speed * Random::Range(0.5, 1.);
        for (double share = 0; share < 1;) {
            share = std::min(1., share + World().FrameTime() * pace);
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
    const Vector3 tip{spin.x * cue.MarkerLimit, spin.y * cue.MarkerLimit + cue.MarkerBottomShift,
                      -cue.CueOrbiter->FirstDistance() - power * cue.MaxDistance};
    const Vector3 position = CueBallPlace() + rotation * tip;
    Match().ApplyCueSync({position, rotation, power, spin});
    Match().GameCameraManager->SetCueCameraOrbitSyncX(yaw);
}

// ---- The shot ----

double VantikAgent::MissAngle(double distance) const {
    constexpr double lessAUnit = 0.02, farthest = 25; // where a ball strays by most units
    return Level.MissAngle * (1 - lessAUnit * std::min(distance, farthest));
}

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
    const double level = std::cos(cue.ElevationOverObstacles(direction) * Engine::DegreesToRadians);
    return {direction * level, {shot.Spin, 0}, cue.PowerOf(shot.Power)};
}

Engine::RoutineOf<ShotOutcome> VantikAgent::Try(AgentShotStats shot, ShotTrial::End end, ShotTrial::Care care,
                                                double miss) {
    mTrial->Begin(Balls(), mCueBallIndex, MakeHit(shot, AiLevelTweak(shot, miss)), end, care);
    while (!mTrial->Run(mWork)) {
        co_await Engine::NextFrame();
        mWork = WorkAFrame;
    }
    mWork -= WorkToJudge * int(Match().Balls.size());
    co_return mTrial->Outcome();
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

Engine::Wait VantikAgent::Pause(double delays) const {
    const auto [least, most] = AgentStats.ActionDelayInterval;
    return Engine::Seconds(mIsLate ? 0 : delays * Random::Range(least, most));
}

} // namespace Ordova
