#include "social/DuelWarningPanel.h"
#include "backend/WebApiConnection.h"
#include "foundation/ui/RemotePictures.h"
#include "lobby/LobbyManager.h"
#include "player_ui/ProfileTagPanel.h"
#include "protocol/UserData.h"
#include "social/ChatFlowPanel.h"
#include "social/DuelController.h"
#include "social/FriendListPanel.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void DuelWarningPanel::OnCreate() {
    gameObject().Add<RemotePictures>();
    DefaultHighlightedButton = View.No;
    View.No->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        mOwner->PlaySound(SoundType::ButtonClick, true);
        World().Get<LobbyManager>().CloseAllPopups(); // else he is asked the same again
    });
    View.Yes->Clicked.Add(this, &DuelWarningPanel::OnYesButtonClicked);
    View.Chat->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        mOwner->PlaySound(SoundType::ButtonClick, true);
        mOwner->Open(&ChatFlowPanel::SetFriend, mPlayerId);
    });
}

void DuelWarningPanel::InitData(const std::string &friendId, std::function<void()> callBack) {
    mPlayerId = friendId;
    mCallBack = std::move(callBack);
    ProfileTagPanel{View.NameOwn, {}, View.FaceOwn, View.FlagOwn}.InitData(
        *mWebConnection->PlayerData->UserData);
    const FriendItemData *person = mOwner->Find<FriendListPanel>()->GetFriendItemData(friendId);
    ProfileTagPanel{View.NameFriend, {}, View.FaceFriend, View.FlagFriend}.InitData(
        person ? person->Detail() : PlayerDetailData());
}

void DuelWarningPanel::OnYesButtonClicked() {
    mOwner->PlaySound(SoundType::Duel, true);
    World().Get<DuelController>().SendDuelCanceledRequest();
    const auto goOn = mCallBack;
    Close();
    goOn();
}

void DuelWarningPanel::ShowSample() {
    mOwner->Find<FriendListPanel>()->ShowSample();
    InitData("2", [] {});
}

} // namespace UI
} // namespace Ordova
