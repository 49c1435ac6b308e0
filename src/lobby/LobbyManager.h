#pragma once
#include "engine/ui/Picture.h"
#include "foundation/BackendTypes.h"
#include "foundation/MatchKinds.h"
#include "lobby/PanelStack.h"
#include <optional>

namespace OrdovaService {
struct ItemDetailData;
}
namespace Ordova {
class LobbyBackgroundMusic;
class TableBackdrop;
} // namespace Ordova
namespace Ordova {
inline namespace UI {
class IngameAudioManager;
class LoadingPanel;
class TopBar;

// The lobby: its screens, the bar on top of them, its sounds, and the table behind it. Sits on the object
// "Lobby_Canvas"; its screens find it as World().Get<LobbyManager>().
class LobbyManager : public PanelStack {
public:
    void OnCreate() override;
    void OnDestroy() override;
    void EnterLobby(const PanelRegistry &rooms); // with the screens and services of these

    void UpdateTopBar();          // what the player has may have changed
    void HoldTopBar(bool isHeld); // it shows what it showed, until this ends
    void ActivateOfflineModeUI();
    void ShowOfflineMessageBox();                  // this needs a connection
    void GoToAppPromotionPanel(GameType gameType); // presents the game of this house that is all about it
    void GoOnline();                               // leaves the lobby to log in
    void ShowLoadingOverlay(bool show);
    bool IsLoading() const; // that lies over all
    // What happened meanwhile has been told, and nothing is under way that another popup would cover.
    bool IsAtRest() const;
    void ShowTable(GameType gameType); // behind the screens
    void LobbyBackgroundMusicSetSilence(bool silence);

    // What the player received, one popup for each; `title` is a text or its key, and without a sprite each
    // shows its own picture. The first two go through the popup queue.
    using Rewards = std::vector<OrdovaService::ItemDetailData>;
    void ShowRewards(const Rewards &rewards, bool highPriority = false, std::optional<std::string> title = {},
                     Engine::PicturePtr itemSprite = nullptr);
    // They came for a video: offers another one. `watched` is called once that was rewarded, to show it.
    void ShowVideoRewards(const Rewards &rewards, VideoAdType videoAdType, std::function<void()> watched);
    // Before the popups that wait. Once it has gone, a video may play on its own.
    void ShowRewardWithoutQueue(const OrdovaService::ItemDetailData &reward);

    void PlaySound(SoundType sound, bool normalSoundVolume) override;
    void HandleObjectiveProgress(OrdovaService::ObjectiveType objective) override;

    std::function<void()> Quit;          // ends the game
    bool IsBackKeyOff = false;           // while the tutorial leads the player
    Engine::Ref<TableBackdrop> Backdrop; // shown out of focus by screens whose layout has a `backdrop`

protected:
    void BackAtHome() override; // asks whether to quit
    void SetBackButtonsVisibility(bool visible) override;
    Engine::PicturePtr MakeBackdrop() override;
    void SetTableDrawn(bool drawn) override;

private:
    Engine::Ref<IngameAudioManager> mSounds;
    Engine::Ref<Ordova::TopBar> mTopBar;
    bool mIsTopBarHeld = false;
    Engine::Ref<LoadingPanel> mLoadingPanel;
    Engine::Ref<LobbyBackgroundMusic> mBackgroundMusic;
};

} // namespace UI
} // namespace Ordova
