/*
 * Carries a turn from its beginning to its end, the same way for all disciplines. Enter prepares
 * the state by its kind, Update waits for resting balls and an approved table, Proceed lets the
 * judge close a shot and asks NextState, and Exit passes a lost turn on. A turn ended by the clock
 * or handed back skips Update and Proceed and follows NextStateAfterRunout. The sync flags and
 * SendTurnStart live in the state manager, so they carry over from one state to the next.
 */
#include "match/states/MatchState.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"

namespace Ordova {
inline namespace UI {

MatchState::MatchState(PlayedMatch &match, Kind kind, int id, const char *name)
    : mMatch(match), mKind(kind), mID(id), mName(name) {}

// ---- In and out ----

void MatchState::Enter() {
    // The scoreboard runs beside the state in play, so entering it must not clear that state's
    // sync flags or take the cue away.
    if (mKind != Kind::GuiUpdate) {
        Logger::Log(std::string(mName) + " Enter", LogLevel::Debug_5);
        States().SyncSent = States().SyncRequest = false;
        mMatch.DisableCue();
    }
    switch (mKind) {
    case Kind::Start:
        mMatch.StopWandering();
        // Start asks for the agreement itself, as no shot will do it; Update then leaves it once
        // the balls rest.
        States().SyncRequest = States().SendTurnStart = true;
        Prepare();
        break;
    case Kind::Placing:
        Rules().BeginTurn();
        mMatch.SendTurnStart();
        // The shot after this placement belongs to the same turn. With the flag down, StartShot
        // doesn't send a second turn start, and Exit raises it again only after a shot.
        States().SendTurnStart = false;
        Prepare();
        break;
    case Kind::Shot: StartShot(); break;
    case Kind::Gameover: Finish(); break;
    case Kind::Practice:
    case Kind::GuiUpdate: Prepare(); break;
    }
}

void MatchState::StartShot() {
    if (States().SendTurnStart) mMatch.SendTurnStart();
    // The judge begins the turn before Prepare, which may already set things on him, such as the
    // break shot.
    Rules().BeginTurn();
    Prepare();
    if (Players().IsSomebodyHereToPlay()) mMatch.EnableCue();
    if (mMatch.IsVersusAI && !Players().IsItMyTurn()) mMatch.BeginAgentTurn();
}

void MatchState::Finish() {
    mMatch.StopTimer();
    if (States().IsGameOver) return; // the result came from outside
    Rules().EndGame();
    mMatch.ReportGameResult();
    // Set last, so that entering again neither ends nor reports the game a second time.
    States().IsGameOver = true;
}

void MatchState::Exit() {
    Logger::Log(std::string(mName) + " Exit", LogLevel::Debug_5);
    States().SyncSent = States().SyncRequest = false;
    if (mKind != Kind::Placing && mKind != Kind::Shot) return;
    if (mMatch.IsVersusAI) mMatch.StopAgent();
    if (mKind == Kind::Placing) return;
    // NextState has run by now, so its messages could still speak of the player who shot as the
    // current one.
    if (Rules().HasLostTurn() && !States().IsGameOver) Players().PassTurn();
    States().SendTurnStart = true;
}

// ---- The end of a shot or placement ----

void MatchState::Update() {
    if (mKind == Kind::Gameover || mKind == Kind::GuiUpdate) return;
    const bool placing = mKind == Kind::Placing; // no server needs to approve
    if (States().SyncRequest) {
        // All three must hold; until then the request stays up and is tried again on the next
        // Update.
        if (!mMatch.AreBallsResting || !mMatch.AreSnookerBallResting || !mMatch.IsNineBallResting) return;
        // A placement sends its table only in snooker; elsewhere just the flags move on, and the
        // next Update proceeds without waiting for approval.
        if (!placing || IsSnooker(mMatch.TheGameType)) mMatch.ClientSendSyncTurn();
        States().SyncRequest = false;
        States().SyncSent = true;
    } else if (States().SyncSent && (placing || mMatch.SyncApproved)) {
        Proceed();
        States().SyncSent = false;
        if (placing) mMatch.ApproveSync();
    }
}

void MatchState::Proceed() {
    Logger::Log(std::string(mName) + " Proceed", LogLevel::Debug_5);
    // The start state's greeting is spared, so that it can still be read after the balls have come
    // to rest.
    if (mKind != Kind::Start) Screen().DropWaitingMessages();
    // NextState reads the judge's verdict on the shot, so he must close the turn first.
    if (mKind == Kind::Shot) Rules().EndTurn();
    States().ChangeState(NextState());
}

// ---- Turns that end otherwise ----

void MatchState::NotifyTurnTimerRunout(int turnNumber) {
    if (mKind != Kind::Placing && mKind != Kind::Shot) {
        Logger::LogWarning(std::string("Timer can't run out in ") + mName + "State", LogLevel::Debug_5);
        return;
    }
    // A notice for turn 4 that arrives in turn 5 would otherwise end a turn that has only just
    // begun.
    if (turnNumber != States().TurnNumber) {
        Logger::LogWarning("Turn number doesn't match (Server-Client): " + std::to_string(turnNumber) +
                               " - " + std::to_string(States().TurnNumber),
                           LogLevel::Debug_5);
        return;
    }
    EndTurnByClock();
    LeaveLostTurn();
}

void MatchState::EndTurnByClock() {
    SayTimeIsUp(NextPlayerGetsByClock());
    Rules().EndTurn();
}

void MatchState::NotifyTurnSkipped(int turnNumber) {
    if (!CanBeSkipped()) {
        Logger::LogWarning(std::string("Can't skip turn in ") + mName + "State");
        return;
    }
    if (turnNumber != States().TurnNumber) return;
    EndTurnBySkip();
    LeaveLostTurn();
}

void MatchState::LeaveLostTurn() {
    // Exit passes the turn only after a shot, so a lost placement passes it here.
    // NextStateAfterRunout therefore runs after the pass for a placement, but before it for a
    // shot.
    if (mKind == Kind::Placing) {
        Players().PassTurn();
        States().SendTurnStart = true;
    }
    States().ChangeState(NextStateAfterRunout());
}

// ---- What is said ----

void MatchState::Say(const std::string &header, const std::string &message, double seconds, Tone tone) {
    // A foul followed by the turn's notice goes through SetFoulMessage first, then through
    // SetInfoMessage, where it waits behind the foul.
    if (mSaidWhy)
        Screen().SetInfoMessage(header, message, seconds);
    else if (tone == Tone::Foul)
        Screen().SetFoulMessage(header, message, seconds);
    else
        Screen().SetInfoMessageNoWait(header, message, seconds, false);
    mSaidWhy = true;
}

void MatchState::NotifyTurnChanged(bool isMyTurn, bool isHotseat) {
    constexpr double secondsAfterAnother = 2;
    const char *header = isHotseat ? (isMyTurn ? "ID_Player1Turn" : "ID_Player2Turn")
                                   : (isMyTurn ? "ID_YourTurn" : "ID_OpponentTurn");
    const std::string task = isMyTurn || isHotseat ? Rules().GetTask() : "";
    Say(Localization::Localize(header), task,
        mSaidWhy ? secondsAfterAnother : Screen().TurnMessageDuration());
    // Cleared after Say, which sets it; otherwise the next turn's first message would queue
    // instead of replacing what waits.
    mSaidWhy = false;
}

void MatchState::SayTimeIsUp(const std::string &outcome) {
    constexpr double seconds = 2;
    Say(YouOrHe("ID_YouRunOfTime", "ID_HeRunOfTime"), outcome, seconds, Tone::Foul);
}

std::string MatchState::YouOrHe(const char *you, const char *he) const {
    if (SpeaksToPlayer()) return Localization::Localize(you);
    return FormatText(Localization::Localize(he), Players().NameOf(*Players().CurrentPlayer()));
}

std::string MatchState::NextPlayerGets() const {
    // Asked before the turn passes: if it is my turn now, the other player is next. At one screen,
    // a carom foul by player 1 thus gives ID_Player2Turn.
    const bool toOther = Players().IsItMyTurn();
    if (IsPool(mMatch.TheGameType)) {
        if (!toOther && !mMatch.IsHotseat) return Localization::Localize("ID_YouHaveBallHand");
        return FormatText(Localization::Localize("ID_HeHasBallHand"),
                          Players().NameOf(*Players().OpponentPlayer()));
    }
    if (mMatch.IsHotseat) return Localization::Localize(toOther ? "ID_Player2Turn" : "ID_Player1Turn");
    return Localization::Localize(toOther ? "ID_LostYourTurn" : "ID_YourTurn");
}

// Takes who will break, not who is at the table; callers that ask before the turn has passed hand
// in the opposite of IsItMyTurn.
std::string MatchState::WhoBreaks(bool thisPlayer) const {
    if (!mMatch.IsHotseat) return Localization::Localize(thisPlayer ? "ID_YouBreak" : "ID_OpponentBreak");
    const V2VantikPlayer &player = thisPlayer ? *Players().ThisPlayer() : *Players().OtherPlayer();
    return FormatText(Localization::Localize("ID_HotseatBreak"), Players().NameOf(player));
}

} // namespace UI
} // namespace Ordova
