#pragma once
#include "match/states/MatchState.h"

// Practice of every discipline: one player shoots again and again.
namespace Ordova {
inline namespace UI {

class V2PracticeState : public MatchState {
public:
    enum StateType { Start = 0, Play = 1 };

protected:
    using MatchState::MatchState;
    int NextState() override { return Play; }
};

class V2PracticeStartState : public V2PracticeState {
public:
    explicit V2PracticeStartState(PlayedMatch &match) : V2PracticeState(match, Kind::Start, Start, "Start") {}
};

class V2PracticePlayState : public V2PracticeState {
public:
    explicit V2PracticePlayState(PlayedMatch &match) : V2PracticeState(match, Kind::Practice, Play, "Play") {}

protected:
    void Prepare() override;
    int NextState() override; // in snooker colours come back while there are reds
};

} // namespace UI
} // namespace Ordova
