#pragma once
#include "foundation/MatchKinds.h"
#include "lobby/PanelStack.h"

namespace Ordova {
class LobbyBackgroundMusic;
class TableBackdrop;
} // namespace Ordova
namespace Ordova {
inline namespace UI {
class IngameAudioManager;
class LoadingPanel;
class LobbyEntry;
class TopBar;

// The lobby: its screens, the bar on top of them, its sounds, and the table behind it. Sits on the object
// "Lobby_Canvas"; its screens find it as World().Get<LobbyManager>().
class LobbyManager : public PanelStack {
public:
    void OnCreate() override;
    void OnDestroy() override;
    void EnterLobby(); // once all screens are registered

    void UpdateTopBar(); // what the player has may have changed
    void ActivateOfflineModeUI();
    void ShowOfflineMessageBox(); // this needs a connection
    void GoOnline();              // leaves the lobby to log in
    void ShowLoadingOverlay(bool show);
    void ShowTable(GameType gameType); // behind the screens
    void LobbyBackgroundMusicSetSilence(bool silence);

    void PlaySound(SoundType sound, bool normalSoundVolume) override;
    void HandleObjectiveProgress(OrdovaService::ObjectiveType objective) override;
    void SendEvent(const std::string &category, const std::string &action, const std::string &label,
                   int64_t value) override;

    std::function<void()> Quit;          // ends the game
    Engine::Ref<TableBackdrop> Backdrop; // shown out of focus by screens whose layout has a `backdrop`

protected:
    void BackAtHome() override; // asks whether to quit
    void SetBackButtonsVisibility(bool visible) override;
    Engine::PicturePtr MakeBackdrop() override;
    void SetTableDrawn(bool drawn) override;

private:
    Engine::Ref<IngameAudioManager> mSounds;
    Engine::Ref<Ordova::TopBar> mTopBar;
    Engine::Ref<LoadingPanel> mLoadingPanel;
    Engine::Ref<LobbyEntry> mEntry;
    Engine::Ref<LobbyBackgroundMusic> mBackgroundMusic;
};

} // namespace UI
} // namespace Ordova
