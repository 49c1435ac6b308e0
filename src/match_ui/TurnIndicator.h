#pragma once
#include "foundation/VantikBehaviour.h"
#include "match_ui/Scoreboard.h"

namespace Ordova {
inline namespace UI {

// Lights one player's half of the board while it is his turn, runs his clock there, and counts his last
// seconds aloud. Sits on the object with his V2PlayerInfo.
class TurnIndicator : public VantikBehaviour {
public:
    void Initialize(IngameUIManager &interface);
    void ShowOn(const BoardHalf &half) { mHalf = half; }

    void TurnStart(bool playSound); // sounds only if the turn has changed sides
    void TurnEnd();
    void TurnAboutToEnd(bool panic);

    void OnFrame() override;

private:
    Engine::Ref<IngameUIManager> mInterface;
    Engine::Ref<V2PlayerInfo> mPlayer;
    BoardHalf mHalf;
    bool mNewTurn = true; // the other player had the last one
    bool mPanic = false;
};

} // namespace UI
} // namespace Ordova
