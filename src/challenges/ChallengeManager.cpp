#include "challenges/ChallengeManager.h"
#include "backend/TokenGenerator.h"
#include "backend/UnresolvedHttpRequestManager.h"
#include "backend/WebApiConnection.h"
#include "challenges/IngameChallengePanel.h"
#include "engine/core/World.h"
#include "foundation/EnumNames.h"
#include "foundation/Localization.h"
#include "match/V2PracticeMode.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "outside_services/FunnelManager.h"
#include "outside_services/OrdovaAnalytics.h"
#include "protocol/MatchData.h"
#include "protocol/UserData.h"
#include "table/V2Ball.h"
#include "table/V2CameraManager.h"
#include "table/V2Cue.h"
#include <algorithm>
#include <utility>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void ChallengeManager::EnableMode(V2VantikGameManager &match) {
    mMatch = match;
    ChallengeGame = match.WebConnection->PlayerData->SoloChallenge;
    match.BallPocketed.Add(this, [this](Engine::SceneObject &ball) {
        if (!mIsShotVoid) BallPocketed(ball);
    });
    match.CueBallPocketed.Add(this, [this] { TakeBack("ID_YouPottedCueBall"); });
    match.CueBallJumpOffTable.Add(this, [this] { TakeBack("ID_YouDroppedCueBall"); });
    match.BallJumpOffTable.Add(this, [this](Engine::SceneObject &) { TakeBack("ID_YouDroppedBall"); });
    match.Cue->CueBallHit.Add(this, &ChallengeManager::CueBallHit);
    CountAnew();
    mHasTakenTicket = !IsTrial() && !IsChallengeStepAlreadyCompleted(ChallengeGame->LastPlayedStepIndex);
    mPanel = IngameChallengePanel::Make(*match.IngameUIManager, *this);
    ChallengeGame->LastPlayedStepIndex == 0 ? mPanel->ShowWelcomeMessage() : mPanel->ShowStep();
}

int ChallengeManager::ClockOf(const ChallengeStepData &step) {
    constexpr float timeMultiplier = 1.3f;
    volatile float seconds = step.TimeLimit * timeMultiplier; // in single precision: 90 make 116
    return int(seconds);
}

// ---- Steps ----

void ChallengeManager::StartClock() {
    mIsClockRunning = true;
    mUntilTick = 1;
}

void ChallengeManager::StartCurrentStep(Fee fee) {
    const bool isFree = IsChallengeStepAlreadyCompleted(ChallengeGame->LastPlayedStepIndex);
    if (isFree) SendEvent("Retry");
    mHasTakenTicket = !isFree && fee == Fee::Ticket && !IsTrial();
    if (mHasTakenTicket) World().Get<UnresolvedHttpRequestManager>().SendConsumeTicketRequest();
    CountAnew();
    mHitResolved = true;
    mIsShotVoid = mIsDecided = false;
    mMatch->GameStateManager->StartState(0);
    mMatch->GameStateManager->StartGlobalStates();
    if (auto *statistics = World().Try<OrdovaAnalytics>()) statistics->SendEvents("PLAY_CHALLENGES");
    StartClock();
}

void ChallengeManager::StopStep() {
    mIsClockRunning = false;
    mIsDecided = true;
}

void ChallengeManager::BeginNextStep() {
    ++ChallengeGame->LastPlayedStepIndex;
    CountAnew();
}
void ChallengeManager::CountAnew() {
    TimeLeft = ClockOf(ChallengeStep());
    mCurrentShotCount = 0;
    BeginStep();
}

bool ChallengeManager::IsChallengeStepAlreadyCompleted(int step) const {
    const auto &progress = mMatch->WebConnection->PlayerData->UserData->ChallengeProgress;
    return std::ranges::any_of(progress, [&](const ChallengeProgress &entry) {
        return entry.ChallengeItemType == ChallengeGame->ChallengeItemType && entry.ChallengeStep == step;
    });
}
bool ChallengeManager::IsTrial() const {
    return mMatch->WebConnection->PlayerData->MatchData->IsTrial;
}
bool ChallengeManager::CanPlay(int step) const {
    return IsTrial() || IsChallengeStepAlreadyCompleted(step) ||
           mMatch->WebConnection->PlayerData->UserData->GetUserTicketCount() > 0;
}

// ---- The clock ----

// It stands still while something lies over the table, as every clock does that nobody else waits for.
void ChallengeManager::OnFrame() {
    if (!mIsClockRunning || mMatch->Screen->IsDialogOpen()) return;
    mUntilTick -= World().FrameTime();
    if (mUntilTick > 0) return;
    mUntilTick += 1;
    OnTimerTicked();
}

void ChallengeManager::OnTimerTicked() {
    --TimeLeft;
    if (IsTimedOut() && mHitResolved) EndStep(Verdict::Fail); // else the shot is judged first
}

// ---- The table ----

// The cue ball goes straight to its place: cameras look at it.
void ChallengeManager::HideBalls() {
    SendEvent("Start");
    mBallsPositioned = false;
    for (const auto &object : mMatch->Balls)
        if (auto &ball = *object->Find<V2Ball>(); ball.ID != 0) ball.MakeInactive(BallState::Out);
    auto &cueBall = *mMatch->Balls.front()->Find<V2Ball>();
    cueBall.Sync({ChallengeStep().BallPositions.at(0), cueBall.LandingRotation, BallState::OnTable});
}

void ChallengeManager::SetBallPositions() {
    mBallsPositioned = true;
    for (const auto &object : mMatch->Balls) {
        auto &ball = *object->Find<V2Ball>();
        const auto place = ChallengeStep().BallPositions.find(ball.ID);
        if (place != ChallengeStep().BallPositions.end())
            ball.Sync({place->second, ball.LandingRotation, BallState::OnTable});
    }
}

void ChallengeManager::UpdateStepState() {
    if (!mBallsPositioned) {
        SetBallPositions();
    } else if (!mIsDecided) {
        mHitResolved = true;
        const Verdict verdict = JudgeShot();
        const bool isOver = IsTimedOut() || (ShotLimitExists() && ShotsLeft() <= 0);
        EndStep(verdict == Verdict::GoOn && isOver ? Verdict::Fail : verdict);
    }
    if (mIsDecided) return;
    if (mMatch->PocketlessGameType()) { // the last shot can be seen until now
        mMatch->DisableBallTrace();
        mMatch->EnableBallTrace();
    }
    Start(EnableCueForThisPlayer(), "enable cue");
}

Engine::Routine ChallengeManager::EnableCueForThisPlayer() {
    do {
        co_await Engine::PhysicsStep();
    } while (!mMatch->CheckBallsResting());
    mMatch->EnableCue();
}

void ChallengeManager::CueBallHit() {
    ++mCurrentShotCount;
    mHitResolved = mIsShotVoid = false;
    BeginShot();
}

void ChallengeManager::TakeBack(const char *foul) {
    if (!mHitResolved && !mIsShotVoid) mMatch->GamePracticeMode->Explain(foul);
    HandleIllegalMove();
}
void ChallengeManager::HandleIllegalMove() {
    if (!mHitResolved && !std::exchange(mIsShotVoid, true)) mMatch->GamePracticeMode->ReplayShot();
}

// ---- The end of a step ----

int ChallengeManager::CalculateStepScore(const ChallengeStepData &step, float timeLeft, int shotsLeft) {
    const auto isMet = [&](const ChallengeScoreRequirement &needed) {
        const bool isInTime = timeLeft >= needed.LeftoverTime;
        const bool hasShots = shotsLeft >= needed.LeftoverAttemptCount;
        if (step.MaximumAttempts < 1) return isInTime;
        return needed.ChallengeScoreRequirementType == ChallengeScoreRequirementTypeEnum::And
                   ? isInTime && hasShots
                   : isInTime || hasShots;
    };
    return isMet(step.ThreeStarsRequirement) ? 3 : isMet(step.TwoStarsRequirement) ? 2 : 1;
}

void ChallengeManager::EndStep(Verdict verdict) {
    if (verdict == Verdict::GoOn || std::exchange(mIsDecided, true)) return;
    mIsClockRunning = mHasTakenTicket = false;
    Stop("enable cue");
    mMatch->DisableCue();
    if (auto *funnels = World().Try<FunnelManager>())
        funnels->SendClientEngineFunnel(ClientFunnel::FinishedChallenge);
    if (verdict == Verdict::Fail) {
        SendEvent("Fail");
        return mPanel->ShowFailMessage();
    }
    SendEvent("Success");
    mMatch->IngameUIManager->PlaySound(SoundType::ChallengeStepSuccess, true);
    const int stars = CalculateStepScore(ChallengeStep(), float(TimeLeft), ShotsLeft());
    SendUpdateUserChallengeProgress(stars);
    ChallengeGame->HasNextStep() ? mPanel->ShowNextStepMessage(stars)
                                 : mPanel->ShowChallengeCompletedMessage(stars);
}

void ChallengeManager::SendUpdateUserChallengeProgress(int stars) {
    if (IsTrial()) return;
    WebApiConnection &connection = *mMatch->WebConnection;
    UserData &user = *connection.PlayerData->UserData;
    ChallengeCompleteRequest report;
    report.Challenge = ChallengeGame->ChallengeItemType;
    report.Step = ChallengeStep().StepIndex;
    report.Stars = uint8_t(stars);
    report.Proof = TokenGenerator(connection.Config.TokenSalt)
                       .GenerateSha1(report.ProvenText(user.UserId, connection.Config.ChallengeSecret));
    const bool isBetter = user.AddChallengeProgress({report.Challenge, report.Step, report.Stars});
    if (!isBetter && WebApiConnection::IsOfflineModeEnabled) return;
    connection.SaveUserData();
    World().Get<UnresolvedHttpRequestManager>().SendChallengeRequest(report);
}

void ChallengeManager::SendEvent(const char *action) const {
    if (auto *statistics = World().Try<OrdovaAnalytics>())
        statistics->SendEvent(std::string(NameOfMember(ChallengeGame->ChallengeItemType)), action,
                              std::to_string(ChallengeGame->LastPlayedStepIndex), 1);
}

} // namespace UI
} // namespace Ordova
