#include "home/LobbyScene.h"
#include "engine/core/SceneManager.h"
#include "engine/core/World.h"
#include "engine/ui/Canvas.h"
#include "home/LobbyEntry.h"
#include "home/MainPanel.h"
#include "home/PlayPanel.h"
#include "home/PracticePanel.h"
#include "lobby/AccountLinks.h"
#include "lobby/AppPromotionPopupPanel.h"
#include "lobby/FindingOpponentPanel.h"
#include "lobby/GameModeRulesInfoPanel.h"
#include "lobby/LevelUpPanel.h"
#include "lobby/LobbyManager.h"
#include "lobby/MatchEntries.h"
#include "lobby/Matchmaking.h"
#include "lobby/MessageBoxPanel.h"
#include "lobby/RateUsPanel.h"
#include "lobby/RewardPopupPanel.h"
#include "lobby/SessionWatch.h"
#include "lobby/SettingsPanel.h"
#include "lobby/TableBackdrop.h"
#include "lobby/TransitionPanel.h"
#include "lobby/UserDataRefresh.h"

namespace Ordova {

void AddLobbyPanels(PanelRegistry &panels) {
    panels.Add<MainPanel>(PanelType::Main);
    panels.Add<PlayPanel>(PanelType::Play);
    panels.Add<PracticePanel>(PanelType::ChooseSinglePlayerMode);
    panels.Add<GameModeRulesInfoPanel>(PanelType::GameModeRulesInfo);
    panels.Add<FindingOpponentPanel>(PanelType::FindingOpponent);
    panels.Add<TransitionPanel>(PanelType::Transition);
    panels.Add<SettingsPanel>(PanelType::SettingsPanel);
    panels.Add<RateUsPanel>(PanelType::RateUs);
    panels.Add<AppPromotionPopupPanel>(PanelType::AppPromotionPopupPanel);
    panels.Add<RewardPopupPanel>(PanelType::RewardPopup);
    panels.Add<LevelUpPanel>(PanelType::LevelUpPanel);
    panels.Add<MessageBoxPanel>(PanelType::MessageBox);
    panels.AddService<SessionWatch>();
    panels.AddService<AccountLinks>();
    panels.AddService<UserDataRefresh>();
    panels.AddService<MatchEntries>();
    panels.AddService<Matchmaking>();
}

void RegisterLobbyScene(Engine::SceneManager &scenes, std::function<void()> quit) {
    scenes.Register(LobbySceneName, [quit](Engine::SceneObject &root) {
        auto &backdrop = root.Child("TableBackdrop").Add<TableBackdrop>();
        Engine::SceneObject &canvas = root.Child("Lobby_Canvas");
        canvas.Add<Engine::Canvas>();
        auto &lobby = canvas.Add<LobbyManager>();
        lobby.Backdrop = backdrop;
        lobby.Quit = quit;
        lobby.EnterLobby(root.World().Get<PanelRegistry>());
        canvas.Add<LobbyEntry>().Begin(lobby);
    });
}

} // namespace Ordova
