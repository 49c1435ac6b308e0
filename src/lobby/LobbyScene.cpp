#include "lobby/LobbyScene.h"
#include "backend/WebApiConnection.h"
#include "engine/core/SceneManager.h"
#include "engine/ui/Canvas.h"
#include "lobby/LevelUpPanel.h"
#include "lobby/LobbyManager.h"
#include "lobby/MessageBoxPanel.h"
#include "backend/PopupQueueManager.h"
#include "lobby/SettingsPanel.h"
#include "lobby/StartPanel.h"
#include "lobby/TableBackdrop.h"

namespace Ordova {

void AddLobbyPanels(PanelRegistry &panels) {
    panels.Add<StartPanel>(PanelType::Main);
    panels.Add<SettingsPanel>(PanelType::SettingsPanel);
    panels.Add<LevelUpPanel>(PanelType::LevelUpPanel);
    panels.Add<MessageBoxPanel>(PanelType::MessageBox);
}

void RegisterLobbyScene(Engine::SceneManager &scenes, std::function<void(const MatchChoice &)> play,
                        std::function<void()> quit) {
    scenes.Register(LobbySceneName, [play, quit](Engine::SceneObject &root) {
        auto &backdrop = root.Child("TableBackdrop").Add<TableBackdrop>();
        Engine::SceneObject &canvas = root.Child("Lobby_Canvas");
        canvas.Add<Engine::Canvas>();
        auto &lobby = canvas.Add<LobbyManager>();
        lobby.Backdrop = backdrop;
        lobby.Quit = quit;
        lobby.RegisterPanels(root.World().Get<PanelRegistry>());

        auto &start = *lobby.Find<StartPanel>();
        start.Backdrop = backdrop;
        start.Refresh();
        start.Chosen.Add([play](const MatchChoice &choice) { play(choice); });
        lobby.Begin(PanelType::Main);

        PopupQueueManager &popups = *lobby.WebConnection->PopupQueueManager;
        popups.SetLobbyManagerReference(lobby);
        popups.EngagePopupQueue();
    });
}

} // namespace Ordova
