#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "protocol/PlayerState.h"
#include "views/MatchHint.h"
#include <set>

namespace Ordova {
class HelperHand;

// Over a new player's lesson and his first two matches: the ways out, and a few words on what his game is
// about, one thing at a time when it matters, and on what the end means. They go when the table is touched,
// or with the shot.
class MatchHints : public VantikBehaviour {
public:
    Views::MatchHint View;

    static void Make(V2VantikGameManager &match);
    void EndSkipping() { mMaySkip = false; } // the lesson is over: nothing is left to skip

    void OnCreate() override;
    void OnFrame() override;

private:
    void Leave(bool skipsAll);
    void OnPlayerAims();
    void SayGoal();
    bool Offer(bool isTime, const char *key, PlayerState state, const Engine::Widget *about = nullptr);
    void Say(const char *key, PlayerState state, const Engine::Widget *about = nullptr);
    void Hide();

    Engine::Ref<V2VantikGameManager> mMatch;
    Engine::Ref<HelperHand> mHand;
    bool mMaySkip = false;
    bool mIsFirst = false;       // the match after the lesson
    bool mIsTurnNew = false;     // nothing was said in it
    std::set<PlayerState> mSaid; // what he has heard
    int mWonBefore = 0;
    bool mIsOver = false;
};

} // namespace Ordova
