#pragma once
#include "engine/core/World.h"
#include "engine/physics/SphereSolver.h"
#include "match/states/PlayedMatch.h"
#include <array>
#include <optional>

namespace Ordova {

// The game server's own place at a match between two devices. It has judge and states as they do, at a table
// where balls only lie, and follows what they agreed on. So it knows who may do what, how the score stands
// and who has won, whatever a device says; and it can play a shot itself. Seats are 0 and 1.
class MatchReferee : private PlayedMatch {
public:
    struct Pair {
        std::array<std::string, 2> Players; // user ids
        int FirstSeat = 0;                  // breaks
        std::string MatchId;                // by which the devices rack the balls
    };
    MatchReferee(GameType game, const Pair &pair);

    static const OrdovaNetwork::SyncTurnData &TableOf(const OrdovaNetwork::RuleRecord &record);
    // Seconds that a player has for a turn.
    static double TurnTimeOf(const OrdovaService::UserData &player, GameType game);

    // ---- How things stand ----
    OrdovaNetwork::TurnStartData Turn() const;
    int SeatOnTurn() const;
    bool MayPlace(Engine::Vector3 place) const; // the cue ball
    bool MayNominate(int ball) const;           // as the free ball
    bool MaySkip() const { return mNotes.MaySkip; }
    bool IsPlacing() const;
    bool MayStrike() const;
    bool IsRolling() const { return mShot.has_value(); } // since the last shot nothing was agreed on
    int Points(int seat) const;
    int Target() const { return GamePlayerManager->SetScore; }
    GameResultType Result() const; // undefined: it goes on

    // ---- What happens ----
    void Place(Engine::Vector3 place);
    void Nominate(int ball);
    void Strike(const OrdovaNetwork::HitBallData &shot);
    void EndTurnByClock();
    void SkipTurn();
    void SetTarget(int score) { GamePlayerManager->SetMatchScore(score); } // in carom

    // Could that be a record of this game at all?
    bool IsReadable(const OrdovaNetwork::RuleRecord &record) const;
    // What a device should say now: the judge's own verdict, with the last shot played here.
    OrdovaNetwork::RuleRecord OwnRecord();
    void Follow(const OrdovaNetwork::RuleRecord &agreed); // the match goes on from there

private:
    struct Notes : MatchScreen {
        bool MaySkip = false;
        void SetEnableSnookerSkip(bool enabled) override { MaySkip = enabled; }
    };
    struct StillBall;
    struct CueBall;
    struct PoolBall;
    struct SnookerBall;
    StillBall &Body(size_t ball) const;
    size_t CueBallOnTurn() const;
    void LayBalls(const std::string &matchId);
    void DealCueBalls();
    bool IsPossible(const OrdovaNetwork::SnookerRuleData &rules) const;
    void PlayShot();
    void Report(const Engine::SphereTouch &touch);
    void Report(const Engine::TriggerEntry &taken);
    void Proceed();

    // What judge and states ask for.
    OrdovaNetwork::SyncTurnData GetSyncTurnData() const override;
    bool IsRepositionActive() const override { return IsPlacing(); }
    void EnableIndicators(const std::vector<Engine::Vector3> &) override {}
    void DisableIndicators() override {}
    void SendPlayerState(PlayerState) override {}
    void HandleObjectiveProgress(GameType, OrdovaService::ObjectiveType) override {}
    void GetEnableConcede() override {}
    bool IsNewUser() const override { return false; }
    bool IsOpponentNewUser() const override { return false; }
    void SendTurnStart() override { ++GameStateManager->TurnNumber; }
    void StopTimer() override {}
    void SendTimeExpired() override {}
    void SendScore(int) override {}
    void ClientSendSyncTurn() override {}
    void ApproveSync() override {}
    void ResetTable() override;
    void ReportGameResult() override {}
    void StartEightballBreakReposition() override {}
    void StartEightballFreeReposition() override {}
    void StartSnookerReposition() override {}
    void StartSnookerFreeBall() override;
    void ApplySelectedFreeBall() override {}
    void EnableCue() override {}
    void DisableCue() override {}
    void SetCueBallTarget(V2CueBall &) override {}
    void StopWandering() override {}
    void ChangeTargetToWhiteBall() override {}
    void EnableBallTrace() override {}
    void DisableBallTrace() override {}
    void BeginAgentTurn() override {}
    void StopAgent() override {}

    Engine::World mWorld; // nothing in it moves by itself
    Notes mNotes;
    std::optional<OrdovaNetwork::HitBallData> mShot;
    bool mIsShotPlayed = false; // here
};

} // namespace Ordova
