#include "home/PracticePanel.h"
#include "backend/WebApiConnection.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/Localization.h"
#include "lobby/GameModeRulesInfoPanel.h"
#include "lobby/LobbyManager.h"
#include "lobby/TipsManager.h"
#include "social/ChatFlowController.h"

namespace Ordova {
inline namespace UI {

void PracticePanel::OnCreate() {
    mTips = TipsManager::Of(View);
    using Type = PlayPanel::PlayPanelType;
    const auto play = [this](Type type) { return [this, type] { GoToPlayPanel(type); }; };
    if (WebApiConnection::IsOfflineModeEnabled) View.Friends->Alpha = 0.7;
    Offer(*View.Friends, *View.ArtFriends, *View.InfoFriends, "solo/friends.jpg", "ID_FriendsInfo", "Friends",
          [this] {
              if (WebApiConnection::IsOfflineModeEnabled)
                  return World().Get<LobbyManager>().ShowOfflineMessageBox();
              mOwner->GoToPanel(Ordova::PanelType::FriendList);
          });
    Offer(*View.Hotseat, *View.ArtHotseat, *View.InfoHotseat, "solo/two-players.jpg", "ID_HotseatInfo",
          "Hotseat", play(Type::HotSeat));
    Offer(*View.Computer, *View.ArtComputer, *View.InfoComputer, "solo/computer.jpg",
          "ID_Challenge100_Description", "Play vs Bot", play(Type::VersusBot));
    Offer(*View.Alone, *View.ArtAlone, *View.InfoAlone, "solo/practice.jpg", "ID_PracticeDescription",
          "Practice", play(Type::Practice));
    View.Friends->Object().SetActive(mOwner->HasPanel(Ordova::PanelType::FriendList));
    View.SnookerRules->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        mOwner->Open(&GameModeRulesInfoPanel::SetShowOption, GameType::Snooker);
    });
    DefaultHighlightedButton = View.Computer;
    World().Get<ChatFlowController>().UnreadChanged.Add(this, &PracticePanel::ShowChatMarker);
    ShowChatMarker();
}

void PracticePanel::Offer(Engine::Button &card, Engine::Image &art, Engine::Button &info, const char *picture,
                          const char *tip, const char *name, std::function<void()> go) {
    art.Picture = World().Get<Engine::LayoutLibrary>().Pictures.Read(picture);
    const Engine::Ref<Engine::Component> self = this;
    card.Clicked.Add(self, [this, name, go = std::move(go)] {
        mWebConnection->SendCustomAnalyticsEvent("PracticeScreen", name);
        mOwner->PlaySound(SoundType::MenuClick, true);
        go();
    });
    info.Clicked.Add(self, [this, &info, tip] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        mTips->ShowTip(info, Localization::Localize(tip));
    });
}

void PracticePanel::GoToPlayPanel(PlayPanel::PlayPanelType type) {
    const bool hasCaromOnly = World().Get<WebConfig>().Products == int(VantikApplication::CaromVantik);
    if (type == PlayPanel::PlayPanelType::Practice && hasCaromOnly) {
        auto &play = *mOwner->Find<PlayPanel>();
        play.SetShowOption(type);
        return play.ProcessGameTypeSelection(GameType::Carom);
    }
    mOwner->Open(&PlayPanel::SetShowOption, type);
}

void PracticePanel::HidePanel() { // Back closes what is on top
    mTips->IsOpen() ? mTips->CloseAll() : VantikPanel::HidePanel();
}
void PracticePanel::OnHide() {
    VantikPanel::OnHide();
    mTips->CloseAll();
}
void PracticePanel::ShowChatMarker() {
    View.ChatMarker->Object().SetActive(!WebApiConnection::IsOfflineModeEnabled &&
                                        World().Get<ChatFlowController>().HasUnread());
}

} // namespace UI
} // namespace Ordova
