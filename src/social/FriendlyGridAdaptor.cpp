#include "social/FriendlyGridAdaptor.h"
#include "foundation/Localization.h"
#include "foundation/PersonName.h"
#include "player_ui/ProfileTagPanel.h"
#include "player_ui/V2DivisionManager.h"
#include "social/ChatFlowController.h"
#include "social/DuelController.h"
#include "views/Looks.h"

namespace Ordova {
inline namespace UI {

void FriendlyGridAdaptor::UpdateData(std::vector<FriendItemData> friends) {
    mFriends = std::move(friends);
    ChangeItemCountTo(int(mFriends.size()) + 1);
}

void FriendlyGridAdaptor::OnRowMade(const Views::Friend &row) {
    const Engine::Ref<Engine::Component> self = this;
    const auto tell = [this, row](const std::function<void(const FriendItemData &)> &hook) {
        if (const int i = IndexOf(row); i > 0)
            hook(FriendItemData(mFriends[size_t(i - 1)])); // the list may change
    };
    row.Add->Clicked.Add(self, [this] { AddAsked(); });
    row.Card->Clicked.Add(self, [this, tell] { tell(Chosen); });
    row.Delete->Clicked.Add(self, [this, tell] { tell(DeleteAsked); });
}

void FriendlyGridAdaptor::UpdateViewsHolder(const Views::Friend &row, int index) {
    row.Add->Object().SetActive(index == 0);
    row.Shown->Object().SetActive(index > 0);
    if (index == 0) return;
    const FriendItemData &person = mFriends[size_t(index - 1)];
    const bool isThere = person.FriendType != FriendType::OfflineFriend;
    const bool isBusy = person.FriendType == FriendType::BusyFriend;
    row.Presence->SetLook(Looks::Online, isThere && !isBusy);
    row.Presence->SetLook(Looks::Busy, isBusy);
    row.Busy->Object().SetActive(isBusy);
    row.Face->Grey = row.Division->Grey = !isThere;

    row.Name->SetText(PersonName(person.DisplayName));
    row.Level->SetText(Localization::Localize("ID_Level") + " " + std::to_string(person.Level));
    row.Division->Picture = V2DivisionManager::GetDivisionSprite(World(), person.DivisionName);
    ProfileTagPanel::ShowFace(*row.Face, person.Detail(), ProfileTagPanel::Guest);
    ProfileTagPanel::ShowFlag(*row.Flag, person.Detail());
    row.Unread->Object().SetActive(World().Get<ChatFlowController>().HasUnread(person.PlayerId));
    row.Duel->Object().SetActive(World().Get<DuelController>().LastDuelTargetId() == person.PlayerId);
}

} // namespace UI
} // namespace Ordova
