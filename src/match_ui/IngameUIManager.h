#pragma once
#include "engine/ui/Shapes.h"
#include "foundation/IngameAudioManager.h"
#include "foundation/ui/GuiPanel.h"
#include "match/Forward.h"
#include "match/MatchScreen.h"
#include <optional>

namespace Engine {
class Button;
class Image;
} // namespace Engine
namespace Ordova {
class Avatar;
class IngameTutorialManager;
inline namespace UI {
class CaromMatchPanel;
class HowToPlayPanel;
class IngameMenu;
class IngameMessageBox;
class MatchResultPanel;
class PlayerDetailsPanel;
class SceneTransitionPanel;
class Scoreboard;
class TurnIndicator;
class V2CameraUIManager;
class V2ChatController;
class V2CenterMessage;
class V2PowerController;
class V2PracticeController;
class V2SpinController;
} // namespace UI
} // namespace Ordova

namespace Ordova {
inline namespace UI {

// The screen of a match: turns what the match reports into what the player sees and hears, and what he
// presses into calls on the game manager. Decides nothing about the match. Sits on the scene object
// "ClientCanvas". Left is always this device's player.
class IngameUIManager : public GuiPanelList, public MatchScreen {
public:
    // Set by whoever builds the scene.
    Engine::Ref<V2VantikGameManager> GameManager;
    Engine::Ref<V2PowerController> PowerController;
    Engine::Ref<V2SpinController> SpinController;
    Engine::Ref<V2CameraUIManager> CameraUIMgr;
    Engine::Ref<Ordova::IngameTutorialManager> IngameTutorialManager;

    // Built by Initialize.
    Engine::Ref<V2CenterMessage> CenterMessage;
    Engine::Ref<IngameHUD> Hud;
    Engine::Ref<V2ChatController> Chat;
    Engine::Ref<Ordova::CaromMatchPanel> CaromMatchPanel;
    Engine::Ref<Ordova::PlayerDetailsPanel> PlayerDetailsPanel;
    Engine::Ref<V2PracticeController> PracticeController;
    Engine::Ref<IngameMenu> Menu;
    Engine::Ref<HowToPlayPanel> HowToPlay;
    Engine::Ref<IngameMessageBox> MessageBox;
    Engine::Ref<Ordova::MatchResultPanel> MatchResultPanel;
    Engine::Ref<SceneTransitionPanel> TransitionPanel;

    void Initialize() override;
    void InitGui() override;
    const ControlLesson &Lesson() const override;
    // Where a TableTask shows what belongs to it: on the table, and over that, below the menu.
    Engine::SceneObject &HudRoot() const { return mHud->Object(); }
    Engine::SceneObject &TaskRoot() const { return mTask->Object(); }
    void CountPresses(Engine::SceneObject &controls); // fingers on its buttons don't aim
    bool IsDialogOpen() const override { return !OpenPanels.empty(); }
    bool IsLineLost() const override { return mIsLineLost; }
    std::string WhyOpponentIsGone() const;

    // --- Words ---
    void SetInfoMessage(const std::string &header, const std::string &message, double seconds) override;
    void SetInfoMessageNoWait(const std::string &header, const std::string &message, double seconds,
                              bool isBackgroundActive) override;
    void SetFoulMessage(const std::string &header, const std::string &message, double seconds) override;
    void SetPassingMessage(const std::string &message, double seconds) override;
    // In passing. The header says what happened, as a text key.
    void TellOfRecharge(const OrdovaService::RechargedItemInformation &item,
                        const char *header = "ID_ItemRecharged");
    void HideInfoMessage() override;
    // A sheet that lies below the board, when it is open: all that are, and the words, keep clear of each
    // other. The back key presses what closes it, and with the match it goes.
    void AddSheetBelowBoard(Engine::Widget &sheet, Engine::Button &close);
    void DropWaitingMessages() override;
    double SecondsToNextMessage() const override;
    std::string GetGoodLuckMessage() const override;
    std::string NameOf(const V2VantikPlayer &player) const;    // "Player 2" at one screen
    void ShowFace(Avatar &face, const V2VantikPlayer &player); // his picture, or an initial
    // His country's flag, or a neutral one if he hides it, and his division's badge. Neither for a declared
    // computer; at one screen both players have this player's flag and the first badge.
    void ShowOrigin(Engine::Image &flag, Engine::Image &division, const V2VantikPlayer &player);

    // --- Turns ---
    double TurnMessageDuration() const override;
    void NotifyTurnStart() override;
    void NotifyPracticeTurnStart() override;
    void SetPanic(bool leftPlayer, bool panic) override;
    void PlayYouAreBreaking() override { PlaySound(SoundType::YouAreBreaking, true); }
    void SetEnableSnookerSkip(bool enabled) override;
    void EnableConcede() override;
    void DisableConcede() override;
    void AskToConcede();

    // --- The board ---
    const Scoreboard *Board() const { return mScoreboard.Get(); } // none in practice
    void InitEightballScoreboard() override;
    void InitEightBallBed(OrdovaNetwork::EightBallType ofThisPlayer) override;
    void InitNineBallScoreboard() override;
    void EnableNineBallIndicator(int ballNumber) override;
    void DisableNineBallIndicator() override { EnableNineBallIndicator(0); }
    void InitSnookerScoreboard(bool leftPlayerTurn) override;
    void AddBallToSnookerScoreboard(bool thisPlayer, OrdovaNetwork::SnookerBallType ball) override;
    void UpdateSnookerScore(int left, int right, int leftStreak, int rightStreak,
                            bool leftPlayerTurn) override;
    void InitCaromScoreboard(OrdovaNetwork::CaromBallType ofThisPlayer, bool leftPlayerTurn) override;
    void UpdateCaromScore(int left, int right, int leftStreak, int rightStreak, bool leftPlayerTurn,
                          int leftTurnCount, int rightTurnCount) override;

    // --- The controls of a shot ---
    void NotifyShot() override;
    bool HasInteraction() const { return mHasInteraction; } // power bar and spin control can be used
    bool RepositionActive() const override { return !IsPressing(); }
    void SetItemModifiers() override;
    void UpdateItemStats() override;

    // --- Practice ---
    void LoadLastSpin() override;
    void PracticeResetTable();
    void SetPracticeReplayResetInteraction(bool enabled) override;
    void ShowPracticeTooltip() override;

    // --- Leaving and the end ---
    void OpenGameOverWindow(const OrdovaNetwork::V2GameOverData &data) override;
    void ShowQuitMessageBox();
    static const char *GetQuitConfirmationText(MatchType matchType, Bet bet, bool isGameOver); // its key
    void DirectReturnToLobby();
    void ReturnToLobbyAfterVideo(); // one that plays on its own, if there is any
    Engine::Event<> MatchBroken;    // it can't go on, and nobody has left it

    // --- The line to an opponent at another device ---
    void OpenConnectionProblemWindow(bool thisPlayer, int seconds, int reconnectsLeft) override;
    void Reconnected(bool thisPlayer, int reconnectsLeft) override;
    void CantReconnect() override;
    void NotifyReconnectionChancesLeft() override;
    void NotifyCantConnect() override;
    void ShowSessionTimeOut() override;
    void NotifySessionOver() override;
    void NotifyOpponentQuit() override;
    void RematchRequest() override;
    void PostOpponentChatMessage(const std::string &text, bool isQuickChat) override;
    void GetEnergyMatchScoreOffer(int score, int energyFee) override;
    int GetMatchScoreOfferResponse(bool accepted, int energyNeeded) override;

    // --- Services ---
    void ShowMessageBox(const MessageBoxData &data) override;
    void PlaySound(SoundType sound, bool normalSoundVolume) override;
    void SetMenuButtonInteraction(bool enabled) override;

    void OnFrame() override;
    void OnDestroy() override;

private:
    void BuildWidgets();
    bool IsRookie() const;            // this device's player
    std::string ExplainedKey() const; // in the player's preferences
    void ExplainFirstShot();
    void KeepWordsClear();
    std::vector<Engine::Rect> StackSheets();
    void PlaceWordsBesideTable(double below);
    Engine::Rect ReachOfLeftThumb() const; // what it touches, with the open spin ball
    void PlaceWordsBelowBoard(const std::vector<Engine::Rect> &sheets, double below);
    std::optional<Engine::Rect> PlaceTurn(const TurnIndicator &turn, double offers) const;
    struct Sheet {
        Engine::Ref<Engine::Widget> Shown;
        Engine::Ref<Engine::Button> Close;
    };
    std::vector<Sheet> mSheets;
    bool CloseSheet(); // false: none is open
    void SetHitPanelInteraction(bool interaction);
    bool MayAim() const; // by fingers on the table
    bool IsPressing() const;
    void SetCameraStates(bool isMyTurn);
    void TellFirstRoundBonus();
    void UnlockVictory() const; // at his platform
    void SendRoundEvent(bool isWon) const;
    void OnReconnectButtonPressed();
    void OnDisconnectButtonPressed();
    void AskWhatInstead(); // of a match against somebody who never came
    void SendToLobby(const char *title, const std::string &why);
    bool MayHaveLost() const;   // whose line is gone for good
    void ShowTarget(int score); // that wins in carom
    void TellNewTarget(int score);
    template <class Board>
    Board &ShowBoard();
    template <class Board>
    Board *FindBoard() const; // none in practice

    Engine::Ref<Engine::Widget> mHud; // all that a dialog covers
    Engine::Ref<Engine::Widget> mTask;
    Engine::Ref<Scoreboard> mScoreboard;
    Engine::Ref<TurnIndicator> mLeftIndicator, mRightIndicator;
    bool mHasInteraction = false;
    bool mReplayPressed = false; // the next practice turn keeps the spin
    bool mExplained = false;     // how to shoot, in this turn
    bool mCanConcede = false;
    bool mIsLineLost = false; // to this player or to the other one
    bool mWasPanelOpen = false;
    std::vector<int> mPressing; // fingers on buttons
};

} // namespace UI
} // namespace Ordova
