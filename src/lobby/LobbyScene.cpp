#include "lobby/LobbyScene.h"
#include "backend/WebApiConnection.h"
#include "engine/core/SceneManager.h"
#include "engine/ui/Canvas.h"
#include "foundation/Localization.h"
#include "lobby/LevelUpPanel.h"
#include "lobby/LobbyManager.h"
#include "lobby/MessageBoxPanel.h"
#include "backend/PopupQueueManager.h"
#include "lobby/SettingsPanel.h"
#include "lobby/StartPanel.h"
#include "lobby/TableBackdrop.h"

namespace Ordova {

void RegisterLobbyScene(Engine::SceneManager &scenes, std::function<void(const MatchChoice &)> play,
                        std::function<void()> quit) {
    scenes.Register(LobbySceneName, [play, quit](Engine::SceneObject &root) {
        auto &backdrop = root.Child("TableBackdrop").Add<TableBackdrop>();
        Engine::SceneObject &canvas = root.Child("Lobby_Canvas");
        canvas.Add<Engine::Canvas>();
        auto &lobby = canvas.Add<LobbyManager>();
        lobby.Backdrop = backdrop;

        auto &start = MakePanel<StartPanel>(lobby.PanelsRoot());
        start.Backdrop = backdrop;
        start.Chosen.Add([play](const MatchChoice &choice) { play(choice); });
        lobby.RegisterPanel(PanelType::Main, start);
        lobby.RegisterPanel(PanelType::SettingsPanel, MakePanel<SettingsPanel>(lobby.PanelsRoot()));
        lobby.RegisterPanel(PanelType::LevelUpPanel, MakePanel<LevelUpPanel>(lobby.PanelsRoot()));
        auto &question = MakePanel<MessageBoxPanel>(lobby.PanelsRoot());
        lobby.RegisterPanel(PanelType::MessageBox, question);
        lobby.AskToQuit = [&lobby, &question, quit] {
            auto say = [](const char *key) { return Localization::Localize(key); };
            question.ShowMessageBox(
                say("ID_Exit"), say("ID_ConfirmQuitOrdova"),
                {{say("ID_Exit"), quit, MessageBoxButtonData::Yellow},
                 {say("ID_Cancel"), [&lobby] { lobby.Back(); }, MessageBoxButtonData::Blue}});
        };
        lobby.Begin(PanelType::Main);

        PopupQueueManager &popups = *lobby.WebConnection->PopupQueueManager;
        popups.SetLobbyManagerReference(lobby);
        popups.EngagePopupQueue();
    });
}

} // namespace Ordova
