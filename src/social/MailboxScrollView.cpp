#include "social/MailboxScrollView.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/PersonName.h"
#include "foundation/Phrases.h"
#include "player_ui/ProfileTagPanel.h"
#include "player_ui/V2DivisionManager.h"
#include "player_ui/VantikPassMissionScrollItemAdapter.h"
#include "protocol/GameData.h"
#include "protocol/PlayerDetailData.h"
#include "views/Looks.h"
#include <cstdlib>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;
using Kind = NotificationMailBoxItemType;

void MailboxScrollView::ShowItems(std::vector<Letter> letters) {
    mLetters = std::move(letters);
    ChangeItemCountTo(int(mLetters.size()));
}

void MailboxScrollView::OnRowMade(const Views::Letter &row) {
    mRows.push_back(row);
    const Engine::Ref<Engine::Component> self = this;
    row.Delete->Clicked.Add(self, [this, row] {
        if (const int i = IndexOf(row); i >= 0) Deleted(Letter(mLetters[size_t(i)])); // the list changes
    });
    row.Ok->Clicked.Add(self, [this, row] {
        const int i = IndexOf(row);
        if (i < 0) return;
        const Letter letter = mLetters[size_t(i)]; // the list may change
        (letter.ItemType == MailBoxItemType::Reward ? Collected : Accepted)(letter);
    });
    row.Root->Events().Exited.Add(self, [this, row](const Engine::Pointer &) { LeaveRow(row); });
    for (Engine::Button *button : {static_cast<Engine::Button *>(row.Ok.Get()), row.Delete.Get()})
        button->Events().Deselected.Add(self, [this, row] { LeaveRow(row); });
}

void MailboxScrollView::DeleteSelected() {
    for (const Views::Letter &row : mRows)
        if (const int i = IndexOf(row); i >= 0 && (row.Ok->IsSelected() || row.Delete->IsSelected()))
            return Deleted(Letter(mLetters[size_t(i)]));
}

void MailboxScrollView::LeaveRow(const Views::Letter &row) {
    const int i = IndexOf(row);
    if (i < 0 || !row.New->Object().ActiveSelf()) return;
    row.New->Object().SetActive(false);
    Read(mLetters[size_t(i)]);
}

void MailboxScrollView::UpdateViewsHolder(const Views::Letter &row, int index) {
    const Letter &letter = mLetters[size_t(index)];
    row.New->Object().SetActive(IsUnread(letter));
    row.Words->SetText(TextOf(letter));
    ShowPicture(row, letter);
    ShowButtons(row, letter);
    UpdateExpiry(row, letter);
}

// ---- What can be done ----

void MailboxScrollView::ShowButtons(const Views::Letter &row, const Letter &letter) const {
    const bool isReward = letter.ItemType == MailBoxItemType::Reward;
    const bool isAccepted = AcceptedIds.count(letter.Id) > 0;
    row.Ok->Object().SetActive(letter.ItemType != MailBoxItemType::Notification);
    row.Ok->Interactable = !isAccepted && !BusyIds.count(letter.Id);
    row.Ok->SetLook(Looks::Gift, isReward);
    row.Ok->NameText()->SetKey(isReward ? "ID_Claim" : isAccepted ? "ID_Accepted" : "ID_Accept");
    row.Delete->Object().SetActive(!isReward); // gifts are claimed
}

// ---- What it says ----

// What it is named and drawn by.
static ItemDetailData RewardOf(const UserMailBoxItemData &letter) {
    ItemDetailData reward = letter.RewardData.value_or(ItemDetailData());
    if (reward.ChipAmount) reward.GoldAmount = 0;
    return reward;
}

std::string MailboxScrollView::TextOf(const Letter &letter) const {
    if (letter.ItemType == MailBoxItemType::Notification) return TextOfNotification(letter);
    if (letter.ItemType == MailBoxItemType::FriendRequest)
        return FormatText(Say("ID_XSentYouFriendRequest"), PersonName(letter.DescriptionParameter));
    const ItemDetailData reward = RewardOf(letter);
    const std::string gift = Say("ID_ClaimYourGift"), &words = letter.DescriptionParameter;
    if (reward.ItemData && !words.empty() && words != reward.ItemData->Description)
        return Labelled(gift, Say(words));
    const bool isKnown = reward.ItemData || reward.ChipAmount || reward.GoldAmount || reward.StarAmount;
    return isKnown ? Labelled(gift, HelperManager::GetItemDescription(reward)) : gift;
}

std::string MailboxScrollView::TextOfNotification(const Letter &letter) const {
    const std::string &what = letter.DescriptionParameter;
    if (!letter.NotificationMailBoxItemType) return FormatText(Say("ID_YouReceivedX"), Say(what));
    switch (*letter.NotificationMailBoxItemType) {
    case Kind::FriendRequestAccepted: return FormatText(Say("ID_RequestAccepted"), PersonName(what));
    case Kind::LevelUp: return FormatText(Say("ID_ReachedLevel"), what);
    case Kind::TrophyGained: return FormatText(Say("ID_XGained"), Say("ID_" + what));
    case Kind::TournamentInfo: return Say(what);
    default: break;
    }
    const bool isUp = *letter.NotificationMailBoxItemType == Kind::DivisionUp;
    const auto &divisions = mWebConnection->PlayerData->GameData->Divisions;
    const DivisionData *division = V2DivisionManager::GetDivision(divisions, std::atoi(what.c_str()));
    if (!division) return "";
    return FormatText(Say(isUp ? "ID_DivisionUp" : "ID_DivisionDown"),
                      int(isUp ? division->MinElo : division->MaxElo), V2DivisionManager::NameOf(*division));
}

// ---- Its picture ----

void MailboxScrollView::ShowPicture(const Views::Letter &row, const Letter &letter) {
    const std::string &what = letter.DescriptionParameter;
    const auto kind = letter.NotificationMailBoxItemType;
    const bool isPerson =
        letter.ItemType == MailBoxItemType::FriendRequest ||
        (letter.ItemType == MailBoxItemType::Notification && kind == Kind::FriendRequestAccepted);
    row.Face->Object().SetActive(isPerson);
    row.Picture->Object().SetActive(!isPerson);
    if (isPerson) {
        PlayerDetailData person;
        person.DisplayName = what;
        person.ImageUrl = letter.ItemImageUrl;
        if (letter.RequesterFacebookId) person.FacebookId = std::to_string(*letter.RequesterFacebookId);
        return ProfileTagPanel{{}, {}, row.Face, {}}.InitData(person);
    }
    std::string url;
    Engine::PicturePtr own;
    if (letter.ItemType == MailBoxItemType::Reward && letter.RewardData)
        url = letter.RewardData->ItemData && !letter.ItemImageUrl.empty()
                  ? HelperManager::GetImageUrl(letter.ItemImageUrl)
                  : HelperManager::GetRewardUrl(RewardOf(letter));
    else if (kind == Kind::TrophyGained)
        url = HelperManager::GetTrophyUrl(what);
    else if (kind == Kind::TournamentInfo)
        url = letter.ItemImageUrl;
    else if (kind == Kind::LevelUp)
        own = World().Get<Engine::LayoutLibrary>().Pictures.Read("level-up.png");
    else if (kind)
        own = V2DivisionManager::GetDivisionSprite(World(), std::atoi(what.c_str()));
    else if (!letter.ItemImageUrl.empty())
        url = HelperManager::GetImageUrl(letter.ItemImageUrl);
    VantikScrollAdapter::ShowPicture(*row.Picture, url, own);
}

// ---- How long it lasts ----

static std::string TimeText(std::chrono::system_clock::duration left) {
    using namespace std::chrono;
    constexpr int daysOfMonth = 30;
    const int all = int(duration_cast<days>(left).count()), months = all / daysOfMonth;
    if (all > daysOfMonth) return std::to_string(months) + " " + Say(months == 1 ? "ID_Month" : "ID_Months");
    if (all > 0) return HelperManager::DaysText(all);
    return VantikPassMissionScrollItemAdapter::GetTimerString(left);
}

void MailboxScrollView::UpdateExpiry(const Views::Letter &row, const Letter &letter) const {
    const auto now = mWebConnection->PlayerData->Now();
    row.Expires->Object().SetActive(letter.ExpireDate > now);
    if (!letter.ExpireDate) return;
    const auto left = *letter.ExpireDate - now;
    row.Expires->SetText(FormatText(Say("ID_ExpiresInX"), TimeText(left)));
}

void MailboxScrollView::OnFrame() {
    for (const Views::Letter &row : mRows)
        if (const int i = IndexOf(row); i >= 0 && i < int(mLetters.size()))
            UpdateExpiry(row, mLetters[size_t(i)]);
}

} // namespace UI
} // namespace Ordova
