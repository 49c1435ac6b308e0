#pragma once
#include "backend/PlayerState.h"
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "views/MatchHint.h"

namespace Ordova {

// A few words in a new player's first two matches: what his game is about, one thing at a time when it
// matters, and what the end means. The next shot takes them away.
class MatchHints : public VantikBehaviour {
public:
    Views::MatchHint View;

    static void Make(V2VantikGameManager &match);

    void OnCreate() override;
    void OnFrame() override;

private:
    void OnPlayerHasTurn();
    void Say(const char *key, PlayerState state);

    Engine::Ref<V2VantikGameManager> mMatch;
    bool mIsFirst = false;      // the match after the lesson
    int mTurnCount = 0;         // of this player
    bool mHasExplained = false; // the second thing
    int mWonBefore = 0;
    bool mIsOver = false;
};

} // namespace Ordova
