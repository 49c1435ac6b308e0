#pragma once
#include "foundation/MatchKinds.h"
#include "protocol/live/SessionRecords.h"
#include "table/ControlLesson.h"
#include <string>
#include <vector>

namespace Ordova {

// What a match asks of its screen. The in-match interface is one. As it stands, this one shows nothing: a
// match without a screen, and the base of stand-ins in tests.
//
// Centre messages: SetInfoMessage waits for those before it, SetInfoMessageNoWait replaces the one that shows
// and drops all that wait. Seconds of 0 or less: until the next message.
class MatchScreen {
public:
    virtual ~MatchScreen() = default;

    virtual void SetInfoMessage(const std::string &, const std::string &, double /*seconds*/) {}
    virtual void SetInfoMessageNoWait(const std::string & /*header*/, const std::string & /*message*/,
                                      double /*seconds*/, bool /*isBackgroundActive*/) {}
    // Why a turn was lost; replaces the message that shows, too.
    virtual void SetFoulMessage(const std::string &header, const std::string &message, double seconds) {
        SetInfoMessageNoWait(header, message, seconds, false);
    }
    virtual void SetPassingMessage(const std::string &, double /*seconds*/) {
    } // at once; the others go on after it
    virtual void HideInfoMessage() {}                         // unless it says why a turn was lost
    virtual void DropWaitingMessages() {}                     // the one that shows stays
    virtual double SecondsToNextMessage() const { return 0; } // until one that waits shows; 0: none does
    virtual double TurnMessageDuration() const { return 5; }  // seconds of "your turn"
    virtual std::string GetGoodLuckMessage() const { return {}; }

    // The course of the match.
    virtual void Initialize() {} // once, before all else
    virtual void InitGui() {}    // the players are seated
    virtual void SetMenuButtonInteraction(bool) {}
    virtual void NotifyTurnStart() {} // of the player whose turn it is
    virtual void NotifyPracticeTurnStart() {}
    virtual void NotifyShot() {}       // this device's player made it
    virtual void SetItemModifiers() {} // the worth of this player's equipment, to the controls
    virtual void UpdateItemStats() {}  // to the equipment of the player whose turn it is
    virtual void OpenGameOverWindow(const OrdovaNetwork::V2GameOverData &) {}
    virtual bool IsDialogOpen() const { return false; } // menu, rules or a question lie over the match
    virtual const ControlLesson &Lesson() const;
    virtual void PlayYouAreBreaking() {}
    virtual void SetEnableSnookerSkip(bool) {} // the button that hands the turn back after a foul
    virtual void SetPanic(bool /*leftPlayer*/, bool /*panic*/) {} // the clock runs out soon
    virtual bool RepositionActive() const { return true; }        // the cue ball can be dragged now
    virtual void EnableConcede() {}                               // the player may give up now
    virtual void DisableConcede() {}                              // no longer

    // The practice table.
    virtual void LoadLastSpin() {}                          // a shot is replayed
    virtual void SetPracticeReplayResetInteraction(bool) {} // off while balls are dragged about
    virtual void ShowPracticeTooltip() {}                   // the table is cleared: how to go on

    // The line to the opponent.
    virtual bool IsLineLost() const { return false; } // one of the two is away: the turn's clock stands still
    virtual void OpenConnectionProblemWindow(bool /*thisPlayer*/, int /*seconds*/, int /*reconnectsLeft*/) {}
    virtual void Reconnected(bool /*thisPlayer*/, int /*reconnectsLeft*/) {}
    virtual void CantReconnect() {}                 // any more
    virtual void NotifyReconnectionChancesLeft() {} // this player has none
    virtual void NotifyCantConnect() {}             // to the server, from the start
    virtual void ShowSessionTimeOut() {}            // the opponent never came
    virtual void NotifySessionOver() {}             // the line is gone, and isn't needed
    virtual void NotifyOpponentQuit() {}
    virtual void RematchRequest() {} // by the opponent

    // What the opponent says and offers.
    virtual void PostOpponentChatMessage(const std::string &, bool /*isQuickChat*/) {}
    virtual void GetEnergyMatchScoreOffer(int /*score*/, int /*energyFee*/) {}
    // Answers the offered score. energyNeeded, if it wasn't accepted: one of the two hasn't so much.
    virtual int GetMatchScoreOfferResponse(bool /*accepted*/, int /*energyNeeded*/) { return 0; }

    // The scoreboard. Left is this device's player.
    virtual void InitEightballScoreboard() {}
    virtual void InitEightBallBed(OrdovaNetwork::EightBallType /*ofThisPlayer*/) {}
    virtual void InitNineBallScoreboard() {}
    virtual void EnableNineBallIndicator(int /*ballNumber*/) {} // the ball to hit
    virtual void DisableNineBallIndicator() {}
    virtual void InitSnookerScoreboard(bool /*leftPlayerTurn*/) {}
    virtual void AddBallToSnookerScoreboard(bool /*thisPlayer*/, OrdovaNetwork::SnookerBallType) {}
    virtual void UpdateSnookerScore(int /*left*/, int /*right*/, int /*leftStreak*/, int /*rightStreak*/,
                                    bool /*leftPlayerTurn*/) {}
    virtual void InitCaromScoreboard(OrdovaNetwork::CaromBallType /*ofThisPlayer*/, bool /*leftPlayerTurn*/) {
    }
    virtual void UpdateCaromScore(int /*left*/, int /*right*/, int /*leftStreak*/, int /*rightStreak*/,
                                  bool /*leftPlayerTurn*/, int /*leftTurnCount*/, int /*rightTurnCount*/) {}
};

inline const ControlLesson &MatchScreen::Lesson() const {
    static const ControlLesson none;
    return none;
}

} // namespace Ordova
