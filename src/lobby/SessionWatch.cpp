#include "lobby/SessionWatch.h"
#include "backend/AccountEvents.h"
#include "backend/Connectivity.h"
#include "backend/WebApiConnection.h"
#include "foundation/Localization.h"
#include "foundation/ui/VantikPanel.h"
#include "lobby/LobbyManager.h"
#include "lobby/MessageBoxPanel.h"

namespace Ordova {
inline namespace UI {

void SessionWatch::OnFrame() {
    if (WebApiConnection::IsOfflineModeEnabled) return;
    const bool isLost = World().Get<Connectivity>().IsOffline;
    auto &lobby = World().Get<LobbyManager>();
    if (!isLost && std::exchange(mIsLossTold, false))
        if (auto &box = *lobby.Find<MessageBoxPanel>(); box.IsAbout(Say("ID_NoConnectionTitle"))) box.Close();
    const VantikPanel *open = lobby.CurrentPanel();
    if (!open || open->PanelType == PanelType::MessageBox || lobby.IsShowHideAnimationActive()) return;
    if (World().Get<AccountEvents>().AnotherLoginControl)
        TellOfOtherDevice(lobby);
    else if (isLost && !std::exchange(mIsLossTold, true))
        TellOfLostConnection(lobby);
}

void SessionWatch::TellOfOtherDevice(LobbyManager &lobby) {
    lobby.ShowMessageBox({.Title = Say("ID_Warning"),
                          .Description = Say("ID_LoggedInOnAnotherDevice"),
                          .Buttons = {{Say("ID_Reconnect"), [&lobby] { lobby.GoOnline(); }},
                                      {Say("ID_Exit"), lobby.Quit, MessageBoxButtonData::Yellow}},
                          .MustBeAnswered = true});
}
void SessionWatch::TellOfLostConnection(LobbyManager &lobby) {
    const auto playOffline = [&lobby] { lobby.WebConnection->LogOut(true); };
    lobby.ShowMessageBox({.Title = Say("ID_NoConnectionTitle"),
                          .Description = Say("ID_NoConnectionDescription"),
                          .Buttons = {{Say("ID_Reconnect"), [&lobby] { lobby.GoOnline(); }},
                                      {Say("ID_PlayOffline"), playOffline, MessageBoxButtonData::Yellow}}});
}

} // namespace UI
} // namespace Ordova
