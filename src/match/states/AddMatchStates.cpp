#include "match/states/AddMatchStates.h"
#include "match/TableTask.h"
#include "match/rules/CaromRules.h"
#include "match/rules/EightBallRules.h"
#include "match/rules/NineBallRules.h"
#include "match/states/CaromStates.h"
#include "match/states/ChallengeStates.h"
#include "match/states/PoolStates.h"
#include "match/states/PracticeStates.h"
#include "match/states/SnookerStates.h"

namespace Ordova {
namespace {
template <class... States>
void Add(PlayedMatch &match) {
    (match.GameStateManager->AddState(std::make_unique<States>(match)), ...);
}
template <class State>
void AddGlobal(PlayedMatch &match) {
    match.GameStateManager->AddGlobalState(std::make_unique<State>(match));
}
} // namespace

void AddMatchRules(PlayedMatch &match) {
    const bool isJudged = !match.IsPractice && !match.IsTutorial && !match.IsChallenge;
    if (IsSnooker(match.TheGameType) && (isJudged || match.IsPractice)) {
        auto judge = std::make_unique<SnookerRules>(match);
        match.SnookerJudge = judge.get();
        match.GameRules = std::move(judge);
    }
    if (!isJudged) return;
    switch (match.TheGameType) {
    case GameType::EightBall: match.GameRules = std::make_unique<EightBallRules>(match); break;
    case GameType::NineBall: match.GameRules = std::make_unique<NineBallRules>(match); break;
    case GameType::Carom:
    case GameType::ThreeCushion:
        match.GameRules = std::make_unique<CaromRules>(match, match.TheGameType == GameType::ThreeCushion);
        break;
    case GameType::Snooker:
    case GameType::SixRedSnooker: break; // has its judge already
    }
}

void AddMatchStates(PlayedMatch &match) {
    if (match.Task) {
        Add<ChallengeStartState, ChallengePlayState>(match);
    } else if (match.IsSinglePlayer()) {
        Add<V2PracticeStartState, V2PracticePlayState>(match);
    } else if (IsSnooker(match.TheGameType)) {
        Add<V2SnookerStartState, V2SnookerRepositionState, V2SnookerFreeBallState, V2SnookerGameplayState,
            V2SnookerGameoverState>(match);
        AddGlobal<V2SnookerGuiUpdateState>(match);
    } else if (IsPocketless(match.TheGameType)) {
        Add<V2CaromStartState, V2CaromBreakState, V2CaromGameplayState, V2CaromGameoverState>(match);
        AddGlobal<V2CaromGuiUpdateState>(match);
    } else {
        Add<PoolStartState, PoolBreakRepositionState, PoolBreakState, PoolGameplayState,
            PoolFaulRepositionState, PoolGameoverState>(match);
        AddGlobal<PoolGuiUpdateState>(match);
    }
}
} // namespace Ordova
