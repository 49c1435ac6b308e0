#include "match/V2StateManager.h"
#include <algorithm>
#include <stdexcept>
#include <string>

namespace Ordova {

void V2StateManager::AddState(std::unique_ptr<V2IState> state) {
    const int id = state->ID();
    if (!mStates.try_emplace(id, std::move(state)).second)
        throw std::invalid_argument("Two match states have the number " + std::to_string(id));
}

void V2StateManager::AddGlobalState(std::unique_ptr<V2IState> state) {
    const int id = state->ID();
    if (std::ranges::any_of(mGlobalStates, [id](auto &s) { return s->ID() == id; }))
        throw std::invalid_argument("Two global match states have the number " + std::to_string(id));
    mGlobalStates.push_back(std::move(state));
}

void V2StateManager::StartState(int stateID) {
    mPreviousState = nullptr;
    mCurrentState = mStates.at(stateID).get();
    mCurrentState->Enter();
}

void V2StateManager::StartGlobalStates() {
    for (auto &state : mGlobalStates) state->Enter();
}

void V2StateManager::ChangeState(int stateID) {
    const auto found = mStates.find(stateID);
    if (found == mStates.end()) return;
    if (mCurrentState) mCurrentState->Exit();
    mPreviousState = mCurrentState;
    mCurrentState = found->second.get();
    mCurrentState->Enter();
}

void V2StateManager::LeaveState() {
    if (mCurrentState) mCurrentState->Exit();
    mCurrentState = nullptr;
}

void V2StateManager::SetStates(int currentState, int previousState) {
    V2IState *current = mStates.at(currentState).get();
    mPreviousState = mStates.at(previousState).get();
    mCurrentState = current;
}

void V2StateManager::Update() {
    if (mCurrentState) mCurrentState->Update();
    for (auto &state : mGlobalStates) state->Update();
}

void V2StateManager::TryGameOver(GameType gameType) {
    int gameOver = 0;
    switch (gameType) {
    case GameType::EightBall:
    case GameType::NineBall: gameOver = 5; break;
    case GameType::Snooker:
    case GameType::SixRedSnooker: gameOver = 4; break;
    case GameType::Carom:
    case GameType::ThreeCushion: gameOver = 3; break;
    }
    if (gameOver == 0 || CurrentState() == gameOver) return;
    IsGameOver = true;
    ChangeState(gameOver);
}

void V2StateManager::NotifyTurnTimerRunout(int turnNumber) {
    mCurrentState->NotifyTurnTimerRunout(turnNumber);
}
void V2StateManager::NotifyTurnSkipped(int turnNumber) {
    mCurrentState->NotifyTurnSkipped(turnNumber);
}
void V2StateManager::NotifyTurnChanged(bool isMyTurn, bool isHotseat) {
    mCurrentState->NotifyTurnChanged(isMyTurn, isHotseat);
}

} // namespace Ordova
