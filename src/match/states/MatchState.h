#pragma once
#include "match/V2IState.h"
#include "match/rules/IGameRules.h"
#include "match/states/PlayedMatch.h"

namespace Ordova {
inline namespace UI {

// The shape that the states of all disciplines share. A discipline adds its numbers, what it does on entering
// a state, and which state follows.
//
// A shot or placement ends in three steps, over several frames: the match asks for an agreement
// (SyncRequest); the balls rest, and the state sends the table (SyncSent); the table is approved, and the
// state proceeds.
//
// What ended a turn is read before the notice of the next turn: the first message replaces all that still
// wait, later ones queue behind it.
class MatchState : public V2IState {
public:
    enum class Kind {
        Start,    // waits until everything has come to rest on a new table
        Placing,  // a player places the cue ball or nominates a ball, in a turn that his shot belongs to, too
        Shot,     // a player aims and shoots; a lost turn passes when the state is left
        Practice, // one player, no turns, no judge except in snooker
        Gameover,
        GuiUpdate // runs beside the others and keeps the scoreboard
    };

    int ID() const override { return mID; }
    void Enter() override;
    void Update() override;
    void Exit() override;
    void Proceed() override;
    bool IsPlacement() const override { return mKind == Kind::Placing; }
    void NotifyTurnTimerRunout(int turnNumber) override; // ignored if it is another turn's
    void NotifyTurnSkipped(int turnNumber) override;     // likewise
    void NotifyTurnChanged(bool isMyTurn, bool isHotseat) override;

protected:
    MatchState(PlayedMatch &match, Kind kind, int id, const char *name); // the name is for the log

    // The discipline's part of entering. The judge's turn has begun; the cue isn't enabled yet.
    virtual void Prepare() {}
    // Which state follows a placement, or a shot that the judge has closed. May say why.
    virtual int NextState() { return mID; }
    // Which follows when the clock ended the turn, or the player handed it back.
    virtual int NextStateAfterRunout() { return mID; }
    virtual void EndTurnByClock(); // and says so
    virtual void EndTurnBySkip() {}
    virtual bool CanBeSkipped() const { return false; }

    enum class Tone { Notice, Foul }; // Foul: the turn was lost by it
    void Say(const std::string &header, const std::string &message, double seconds, Tone tone = Tone::Notice);
    // The player at the table is the only one who reads what is said. At one screen both read, and both are
    // called by their names.
    bool SpeaksToPlayer() const { return !mMatch.IsHotseat && Players().IsItMyTurn(); }
    // About the player at the table: the first text if it speaks to him, else the other one with his name.
    std::string YouOrHe(const char *you, const char *he) const;
    std::string NextPlayerGets() const; // when this turn is lost by a foul
    virtual std::string NextPlayerGetsByClock() const { return NextPlayerGets(); }
    void SayTimeIsUp(const std::string &outcome);
    std::string WhoBreaks(bool thisPlayer) const;

    V2StateManager &States() const { return *mMatch.GameStateManager; }
    V2PlayerManager &Players() const { return *mMatch.GamePlayerManager; }
    IGameRules &Rules() const { return *mMatch.GameRules; }
    MatchScreen &Screen() const { return *mMatch.Screen; }

    PlayedMatch &mMatch;

private:
    void StartShot();
    void Finish();
    void LeaveLostTurn();

    const Kind mKind;
    const int mID;
    const char *mName;
    bool mSaidWhy = false; // what ended this turn
};

} // namespace UI
} // namespace Ordova
