#pragma once
#include "match/states/MatchState.h"

// A table with a task (see TableTask): one player shoots until it is done, or can't be any more. Each step of
// the task starts them anew.
namespace Ordova {
inline namespace UI {

class ChallengeState : public MatchState {
public:
    enum StateType { Start = 0, Play = 1 };

protected:
    using MatchState::MatchState;
    int NextState() override { return Play; }
};

class ChallengeStartState : public ChallengeState {
public:
    explicit ChallengeStartState(PlayedMatch &match) : ChallengeState(match, Kind::Start, Start, "Start") {}

protected:
    void Prepare() override;
};

class ChallengePlayState : public ChallengeState {
public:
    explicit ChallengePlayState(PlayedMatch &match) : ChallengeState(match, Kind::Practice, Play, "Play") {}

protected:
    void Prepare() override;
};

} // namespace UI
} // namespace Ordova
