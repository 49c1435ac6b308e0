#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "match/rules/IGameRules.h"
#include "match/states/PlayedMatch.h"
#include <chrono>
#include <optional>

namespace Ordova::inline UI {

// Runs one match: loads the room and the table, seats the players, chooses judge and states, applies shots,
// learns from the balls what happened and tells the judge, ends the match. There is one in a match scene, on
// the object "V2VantikGameManager"; it starts with the match in PlayerData::MatchData.
//
// Balls are passed as their scene objects; each carries a V2Ball. Places are in units of the table.
class V2VantikGameManager : public VantikBehaviour, public PlayedMatch {
public:
    // Set by whoever builds the scene.
    Engine::Ref<V2Instantiator> TableInstantiator;
    Engine::Ref<V2MultiSessionClient> ClientConnection;
    Engine::Ref<V2CameraManager> GameCameraManager;
    Engine::Ref<IngameAudioManager> GameAudioManager;
    Engine::Ref<V2Cue> Cue;
    Engine::Ref<Ordova::IngameUIManager> IngameUIManager;

    // Found when it is created.
    Engine::Ref<WebApiConnection> WebConnection;
    SettingsManager &GameSettingsManager() const; // the player's settings

    // Parts of the table, known from StartGame on; each may be absent.
    Engine::Ref<V2BallIndicatorController> BallIndicatorController;
    Engine::Ref<V2EightballReposition> EightballRep; // of nine-ball too
    Engine::Ref<V2SnookerReposition> SnookerRep;
    Engine::Ref<V2PracticeMode> GamePracticeMode;
    Engine::Ref<V2TableCamController> TableCamera;
    Engine::Ref<V2CueBall> YellowBall; // only in carom and three-cushion

    bool IsGameStarted = false;
    bool IsGameOver = false;
    bool PreciseAimOn = false;
    bool IsTurnTimerExpired = false; // this device's clock, in this turn
    bool IsTurnSkipped = false;      // asked for, not yet confirmed
    int TimeExpiredCount = 0;        // turns that this device's player let run out
    std::optional<std::chrono::system_clock::time_point> MatchStartTime;
    std::unique_ptr<IngameRechargeManager> RechargeManager;
    Engine::Ref<MatchAgent> Agent; // the computer's player, in a match against it
    static inline std::function<MatchAgent *(V2VantikGameManager &)>
        BuildAgent; // none: the computer never plays

    Engine::Event<Engine::SceneObject &> BallPocketed, BallJumpOffTable; // object balls
    Engine::Event<> CueBallPocketed, CueBallJumpOffTable;
    Engine::Event<> RepositionStarted, RepositionEnded;
    Engine::Event<double> RenderScaleUpdated;
    Engine::Event<int> OnCueTurnChanged; // the new turn's number

    V2VantikGameManager();
    ~V2VantikGameManager() override;
    void OnCreate() override;
    void OnStart() override;
    void OnStep() override;
    void OnFrame() override;

    bool PocketlessGameType() const { return IsPocketless(TheGameType); }
    bool AmericanGameType() const { return IsPool(TheGameType); }
    bool IsSinglePlayer() const { return IsPractice || IsChallenge || IsTutorial; }
    bool IsOnline() const { return !IsSinglePlayer() && !IsVersusAI && !IsHotseat; }
    std::vector<Ball> BallsOnTable() const; // without cue balls
    bool IsNewUser() const override;
    bool IsOpponentNewUser() const override;
    double RenderScaleMultiplier() const { return mRenderScaleMultiplier; } // metres a unit
    void SetRenderScaleMultiplier(double scale);

    // Called by the table while it builds itself.
    void InitBalls(std::vector<Ball> balls) { Balls = std::move(balls); }
    void InitIndicator(V2BallIndicatorController &controller);

    // Seats the players and begins to play. A match with a server gets its settings from there.
    void StartGame(const OrdovaNetwork::StartSettingsData &settings);

    // --- Shots ---
    void HitCueBall(const OrdovaNetwork::HitBallData &shot);      // made on this device
    bool ApplyHitCueBall(const OrdovaNetwork::HitBallData &shot); // made anywhere; false: nothing was struck
    bool IsAvailableToPlay() const; // may somebody at this device aim and shoot now?
    void SendCueSync(const OrdovaNetwork::CueSyncData &pose);
    void ApplyCueSync(const OrdovaNetwork::CueSyncData &pose); // ignored while a person here has the turn
    bool CheckBallsResting() const;                            // is every ball's body asleep?
    void ResetTable() override;

    // --- What the balls report, in the order in which it happens ---
    void InformBallPocketed(Engine::SceneObject &ball);
    void InformBallJumpOffTable(Engine::SceneObject &ball);
    void InformBallHitRails(Engine::SceneObject &ball);
    void InformCueBallPocketed();
    void InformCueBallJumpOffTable();
    void InformCueBallHit(Engine::SceneObject &other, Engine::SceneObject &self);
    void InformCueBallHitRails();

    // --- Turns: called by the states ---
    void SendTurnStart() override;
    void ClientSendSyncTurn() override;
    void ApproveSync() override;
    OrdovaNetwork::SyncTurnData GetSyncTurnData() const override;

    // --- Turns: called by the realtime connection ---
    void OutOfSync();
    void ApplySyncTurn(OrdovaNetwork::SyncTurnData snapshot, bool setSyncApproved); // once the balls rest
    void ApplyResetSyncTurn(const OrdovaNetwork::ResetSyncData &record, bool fullSync);
    void SendGameRuleData(bool fullSync);
    void UpdateEightBallRuleData(const OrdovaNetwork::EightBallRuleData &record);
    void UpdateNineBallRuleData(const OrdovaNetwork::NineBallRuleData &record);
    void UpdateCaromRuleData(const OrdovaNetwork::CaromRuleData &record);
    void UpdateSnookerRuleData(const OrdovaNetwork::SnookerRuleData &record);
    void UpdateTurnData(); // the judge looks up whose turn it is

    // --- Ball in hand ---
    void StartEightballBreakReposition() override;
    void StartEightballFreeReposition() override;
    void StartSnookerReposition() override;
    bool IsRepositionActive() const override;
    void SendRepositionSync(Engine::Vector3 position); // the marker, while this device places
    void EndReposition(Engine::Vector3 position, std::function<void()> placed = {});
    void ApplyStartReposition(); // the other player's placing
    void ApplyRepositionSync(Engine::Vector3 position);
    void ApplyEndReposition(Engine::Vector3 position, std::function<void()> placed = {});
    void ApplyRepositionHitBall(Engine::Vector3 position, const OrdovaNetwork::HitBallData &shot);

    // --- Free ball in snooker ---
    void StartSnookerFreeBall() override;
    void EndSnookerFreeBall(int selectedTarget);
    void ApplySelectedFreeBall(int selectedTarget);
    void ApplySelectedFreeBall() override;
    void EnableIndicators(const std::vector<Engine::Vector3> &places) override;
    void DisableIndicators() override;

    // --- Cue and cameras, for the states ---
    void EnableCue() override;
    void DisableCue() override;
    void SetCueBallTarget(V2CueBall &ball) override;
    void StopWandering() override;
    void ChangeTargetToWhiteBall() override;
    CaromBallTrace *BallTrace() const { return mCaromBallTrace.get(); } // in carom, once the match has begun
    void EnableBallTrace() override;
    void DisableBallTrace() override;
    void BeginAgentTurn() override;
    void StopAgent() override;

    // --- Clock, skips, conceding ---
    void SendTimeExpired() override;
    void CheckTimeExpire();
    void TurnTimerRunout(int turnNumber);
    void SendSkipTurn();
    void TurnSkipped(int turnNumber);
    void GetTurnSkipConfirm();
    void SendConcede(); // snooker only
    void GetEnableConcede() override;
    void ShowSessionTimeOut(); // the opponent never arrived
    void OnApplicationFocus(bool focus);

    // --- End of the match ---
    void ReportGameResult() override;
    void GameOver(const OrdovaNetwork::V2GameOverData &data);
    void SendRankedVersusAIQuit();
    void RestartGameAsVersusAI(bool isOpponentFromDatabase); // whose player poses as a person
    void RestartGameAsHotseat();

    // --- Services ---
    void SendPlayerState(PlayerState state) override;
    void HandleObjectiveProgress(GameType, OrdovaService::ObjectiveType) override {} // missions are to come
    void SendChatMessage(const std::string &message, bool isQuickChat);
    bool IsThisUser(const std::string &userId) const;
    OrdovaNetwork::ClientType GetClientType(const std::string &userId) const;

private:
    Engine::Routine SetUpMatch();
    void InitClient();
    bool SeatPlayers(const OrdovaNetwork::StartSettingsData &settings); // false: this device has no seat
    void WireTable(); // finds the table's parts, gives players and cue their balls
    void DealCueBalls();
    void ChooseRules(); // judge and states of the discipline
    void OnTurnChanged(bool isMyTurn, bool isHotseat);

    Engine::Routine EnsureBallsResting();
    V2CueBall *CueBallOnTurn() const;
    bool Judging() const { return GameRules && !IsPractice; }
    void LeaveCueCamera();
    void AdoptBall(const OrdovaNetwork::TransformData &entry);

    BallInHand *Placement() const; // this table's
    void StartPlacement(BallInHand &placement);
    void Notify(const std::string &header, const std::string &message = "");
    void LockControls();

    void SendGetMatchResultRequest(bool isQuitting, bool isTimerExpire);
    OrdovaService::MatchResultRequest MakeResultRequest(GameResultType result, bool normalFinished) const;
    static std::string HashRequestId(const std::string &text);
    OrdovaNetwork::V2GameOverData GetOfflineVersusAIGameOverData() const;

    std::vector<Engine::Ref<V2Ball>> mBallArray; // those of Balls
    std::unique_ptr<CaromBallTrace> mCaromBallTrace;
    double mRenderScaleMultiplier = 1;
    bool mEnsureBallResting = false;               // a rest is being confirmed
    bool mIsPlayerLosedFocusInThisSession = false; // or let the clock run out
};

} // namespace Ordova::inline UI
