#pragma once
#include "backend/PlayerState.h"
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "views/MatchHint.h"

namespace Ordova {

// Over a new player's lesson and his first two matches: the ways out, and a few words on what his game is
// about, one thing at a time when it matters, and on what the end means. The next shot takes them away.
class MatchHints : public VantikBehaviour {
public:
    Views::MatchHint View;

    static void Make(V2VantikGameManager &match);

    void OnCreate() override;
    void OnFrame() override;

private:
    void Leave(bool skipsAll);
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
