#pragma once
#include "backend/LoginCoordinator.h"
#include "lobby/PanelStack.h"

namespace Engine {
class SceneManager;
}
namespace Ordova {
inline namespace UI {
class IngameAudioManager;
class LoadingView;

// The loading scene: logs the player in without a question, says what went wrong when that fails, and opens
// the lobby once his records are there, or at once when he plays offline. Sits on the object
// "LoadingUICanvas".
class LoadingManager : public PanelStack {
public:
    std::function<void()> Quit; // ends the game

    Place PanelPlace() const override { return Place::Loading; }
    void Initialize(); // once its screens are registered
    void OnFrame() override;
    void ShowMessageBox(const MessageBoxData &data) override;
    void PlaySound(SoundType sound, bool normalSoundVolume) override;

    void CheckLoginPanel(); // decides how to log in
    void PlayOffline();

private:
    using Failure = OrdovaService::ResponseCode;
    void AskForPermissions();
    void BindLogins();
    void ShowLoginPanel();  // the ways to log in that exist
    void CountLoginPanel(); // for the statistics
    void AskToQuit(bool ask);
    void ShowWhatWaits(); // for the player: the question whether to quit, or else what went wrong
    void WebApiConnection_LoginSuccess();
    void WebApiConnection_LoginFailed(Failure code, std::optional<LoginProviderError> providerError,
                                      std::optional<Engine::DateTime> maintenanceTime);
    void SayThatNobodyAnswers(); // at the line, the server or the account's provider
    MessageBoxButtonData ToPlayOffline(), ToTryAgain();
    // The last button is what most would do. The cross does the same as one of them, as there is no way on
    // without an answer.
    void Explain(const char *title, const std::string &description, std::vector<MessageBoxButtonData> buttons,
                 size_t cross = 1);
    void Ask(MessageBoxData question, std::optional<size_t> cross);
    void OfferMerge();
    void RetryBackendLogin();
    void RestartGame(); // the store's page, for a newer one
    bool IsReady() const;
    void LoadLobby();

    Engine::Ref<LoadingView> mView;
    Engine::Ref<IngameAudioManager> mSounds;
    LoginProvider mProvider = LoginProvider::Guest; // of the login that failed
    double mBegan = 0;                              // moment of real time
    std::optional<MessageBoxData> mProblem;         // until the player has chosen a way on
    bool mIsFallback = false;                       // a guest plays, because the account couldn't be had
    bool mIsAskedToQuit = false, mIsGameDataReceived = false, mLoadingLevel = false;
};

} // namespace UI

void RegisterLoadingScene(Engine::SceneManager &scenes, std::function<void()> quit);

} // namespace Ordova
