#include "season/LuckySpinPanel.h"
#include "backend/OwnedItems.h"
#include "backend/WebApiConnection.h"
#include "economy/ItemDetailPopupPanel.h"
#include "economy/LobbyPurchases.h"
#include "foundation/EnumNames.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include "lobby/LobbyManager.h"
#include "lobby/UserDataRefresh.h"
#include "outside_services/OrdovaAnalytics.h"
#include "outside_services/PlatformAccount.h"
#include "outside_services/VideoAdManager.h"
#include "player_ui/Money.h"
#include "protocol/LoginData.h"
#include "protocol/PaymentData.h"
#include "protocol/UserData.h"
#include "season/LuckySpinScrollItemAdapter.h"
#include "season/MinigameOdds.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void LuckySpinPanel::OnCreate() {
    const auto &login = mWebConnection->PlayerData->LoginData;
    const auto *pack = login ? MinigameOdds::SelectedSpinPack(login->MiniGamesData.LuckySpinData) : nullptr;
    if (pack) mPack = *pack;
    std::ranges::sort(mPack.Items, {}, &LuckySpinItemData::SpinIndex);

    mPrizes = View.Reel->Object().Add<LuckySpinScrollItemAdapter>();
    mPrizes->Initialize(mPack.Items);
    mPrizes->Reel().Passed = [this] {
        if (IsVisible) mOwner->PlaySound(SoundType::LuckySpinSpinning, true);
    };
    mPrizes->Chosen = [this](const LuckySpinItemData &prize) {
        mOwner->PlaySound(SoundType::MenuClick, true);
        mOwner->Open(&ItemDetailPopupPanel::UpdateItemDetailPopup, prize.ItemDetailData);
    };

    const bool isGold = mPack.PriceType == PriceType::Gold;
    View.GoldButton->Object().SetActive(pack && isGold);
    View.ChipButton->Object().SetActive(pack && mPack.PriceType == PriceType::Chip);
    (isGold ? View.GoldPrice : View.ChipPrice)->SetText(Money::Amount(mPack.PriceAmount));
    View.ChipButton->Clicked.Add(this, &LuckySpinPanel::OnSpinButtonClicked);
    View.GoldButton->Clicked.Add(this, &LuckySpinPanel::OnSpinButtonClicked);
    View.FreeSpinButton->Clicked.Add(this, &LuckySpinPanel::OnFreeSpinButtonClicked);
    DefaultHighlightedButton = isGold ? View.GoldButton : View.ChipButton;
}

void LuckySpinPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    mPrizes->KeepPrizes();
    OnFrame();
}
void LuckySpinPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(visibleAtBackground);
    World().Get<LobbyManager>().LobbyBackgroundMusicSetSilence(true);
}
void LuckySpinPanel::OnHide() {
    VantikPanel::OnHide();
    World().Get<LobbyManager>().LobbyBackgroundMusicSetSilence(false);
}

// The free spin: a new day brings one.
void LuckySpinPanel::OnFrame() {
    const auto &videos = World().Get<VideoAdManager>();
    const bool isThere = !mPack.Items.empty();
    View.FreeSpinButton->Object().SetActive(isThere && videos.IsVideoAdReady(VideoAdType::LuckySpin));
    View.FreeTomorrow->Object().SetActive(isThere && videos.ComesTomorrow(VideoAdType::LuckySpin));
}

// ---- Spinning ----

void LuckySpinPanel::OnSpinButtonClicked() {
    mOwner->PlaySound(SoundType::ButtonClick, true);
    const int64_t balance = Money::Balance(*mWebConnection->PlayerData->UserData, mPack.PriceType);
    if (balance >= mPack.PriceAmount) {
        StartSpin(false);
        return World().Get<OrdovaAnalytics>().SendEvents("PLAY_LUCKY_SPIN");
    }
    auto &purchases = World().Get<LobbyPurchases>();
    purchases.PaymentOriginData = PaymentOrigin::LuckySpin;
    purchases.GoToNotEnoughCurrencyPopup(
        FormatText(Localization::Localize("ID_YouNeedXMoreToPlayLuckySpin"), Money::Amount(balance),
                   Money::NameOf(mPack.PriceType, mPack.PriceAmount - balance),
                   Money::Amount(mPack.PriceAmount - balance)),
        mPack.PriceType, mPack.PriceAmount);
}
void LuckySpinPanel::OnFreeSpinButtonClicked() {
    mOwner->PlaySound(SoundType::ButtonClick, true);
    World().Get<VideoAdManager>().ShowRewardedAd(VideoAdType::LuckySpin, this, [this](VideoAdEnd end) {
        if (end == VideoAdEnd::Watched) StartSpin(true);
    });
}

void LuckySpinPanel::StartSpin(bool forVideo) {
    mOwner->EnableBlocker(*this);
    World().Get<LobbyManager>().HoldTopBar(true); // which would tell the prize
    View.Reel->Interactable = false;
    mPrizes->Reel().Spin();
    World().Get<PlatformAccount>().Unlock("PlayedLuckySpin");
    mWebConnection->Post(Calls::SpinWheel, {mPack.LuckySpinPackId, forVideo}, this,
                         [this](const auto &result) { GetLuckySpinResponse(result); });
}
void LuckySpinPanel::EndSpin() {
    mOwner->DisableBlocker(*this);
    World().Get<LobbyManager>().HoldTopBar(false);
    View.Reel->Interactable = true;
}

void LuckySpinPanel::GetLuckySpinResponse(const ResponseResult<LuckySpinResponse> &result) {
    if (!result.Succeeded()) {
        Logger::LogError("SpinRequestFailed: " + std::string(NameOfMember(result.Status)));
        World().Get<UserDataRefresh>().SendGetUserDataRequest(); // it may have been spun all the same
        return mPrizes->Reel().TurnBack([this] {
            EndSpin();
            mOwner->ShowErrorMessageBox();
        });
    }
    World().Get<OwnedItems>().IsInventoryDirty = true;
    const auto prize =
        std::ranges::find(mPack.Items, result.Data.SpinItemId, &LuckySpinItemData::LuckSpinItemId);
    if (prize == mPack.Items.end()) // newer than this game: it is the player's, but can't be shown
        return mPrizes->Reel().TurnBack([this] {
            EndSpin();
            mOwner->ShowMessageBox({.Title = Localization::Localize("ID_LuckySpin"),
                                    .Description = Localization::Localize("ID_LuckySpinUnknownPrize"),
                                    .Buttons = {{Localization::Localize("ID_ContinueNoQuestionMark")}}});
        });
    mPrizes->Reel().StopAt(int(prize - mPack.Items.begin()),
                           [this, won = prize->ItemDetailData] { OnLuckySpinItemWon(won); });
}

void LuckySpinPanel::OnLuckySpinItemWon(const ItemDetailData &prize) {
    EndSpin();
    mOwner->PlaySound(SoundType::LuckySpinStop, true);
    mOwner->PlaySound(SoundType::Win, true);
    World().Get<LobbyManager>().ShowRewardWithoutQueue(prize);
}

} // namespace UI
} // namespace Ordova
