#pragma once
#include "foundation/VantikBehaviour.h"
#include "match_ui/Scoreboard.h"

namespace Ordova {
inline namespace UI {

// Whose turn it is: lights one player's half of the board, runs his clock there, and says so in a small box
// below it, which counts his last seconds. At one screen both sides have that box, else only this device's
// player. Sits on the object with his V2PlayerInfo.
class TurnIndicator : public VantikBehaviour {
public:
    void Initialize(IngameUIManager &interface);
    void ShowOn(const BoardHalf &half); // nobody is on turn yet

    void TurnStart(bool playSound); // sounds only if the turn has changed sides
    void TurnEnd();
    void TurnAboutToEnd(bool panic);

    // The box; nullptr while there is none. It gives way to what else must be read in its place.
    Engine::Widget *Box() const;
    void SetCovered(bool covered) { mIsCovered = covered; }
    std::string Says() const; // to the player on turn, for all to see; else nothing

    void OnFrame() override;

private:
    void OnTick(int secondsLeft);
    void SayWhoseTurn();
    void MoveBox();

    Engine::Ref<IngameUIManager> mInterface;
    Engine::Ref<V2PlayerInfo> mPlayer;
    BoardHalf mHalf;
    bool mNewTurn = true; // the other player had the last one
    bool mPanic = false, mIsCovered = false;
    int mSecondsLeft = -1; // as the box says; below 0: it doesn't
    double mShown = 0;     // how far the box has come out, 0 to 1
    double mBeat = 1;      // seconds since the last one began
};

} // namespace UI
} // namespace Ordova
