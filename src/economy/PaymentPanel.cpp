#include "economy/PaymentPanel.h"
#include "backend/WebApiConnection.h"
#include "economy/CurrencyInfoPanel.h"
#include "economy/Goods.h"
#include "economy/LobbyPurchases.h"
#include "economy/PaymentHelper.h"
#include "economy/PaymentItem.h"
#include "economy/Purchases.h"
#include "economy/store/StorePurchaseConnection.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "lobby/LobbyManager.h"
#include "lobby/TopBar.h"
#include "outside_services/VideoAdManager.h"
#include "player_ui/Money.h"
#include "protocol/PlayerObjectiveData.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

static constexpr int Cards = 6;

void PaymentPanel::OnCreate() {
    const Engine::Ref<Engine::Component> self = this;
    View.Close->Clicked.Add(this, &PaymentPanel::OnCloseButtonClicked);
    View.Info->Clicked.Add(self, [this] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        mOwner->Open<CurrencyInfoPanel>();
    });
    for (size_t i = 0; i < Cards; ++i) {
        mCards.push_back(PaymentItem::Make(*View.Packages));
        mCards.back()->View.Root->Clicked.Add(self, [this, i] { OnCardClicked(i); });
    }
    View.FreeVideo->Clicked.Add(this, &PaymentPanel::WatchVideo);
    DefaultHighlightedButton = mCards.front()->View.Root;
}

void PaymentPanel::SetShowOption(const std::string &explanation, int64_t missing) {
    mExplanation = explanation;
    mMissing = missing;
    ShowOption = explanation.empty() ? ShowPanelOption::HidePrevious : ShowPanelOption::Popup;
    SetLocalizations();
}

void PaymentPanel::SetLocalizations() {
    const auto say = [](const char *key) { return Localization::Localize(key); };
    const bool isPopup = !mExplanation.empty();
    View.Dark->Object().SetActive(isPopup);
    View.BackRoom->Object().SetActive(!isPopup);
    View.Info->Object().SetActive(!isPopup);
    View.Close->Object().SetActive(isPopup);
    View.Information->Object().SetActive(isPopup);
    View.Information->SetText(mExplanation);
    const std::string currency = Money::NameOf(SellsGold() ? PriceType::Gold : PriceType::Chip);
    View.Title->SetText(isPopup ? FormatText(say("ID_NotEnoughCurrency"), currency)
                                : say(SellsGold() ? "ID_BuyGold" : "ID_BuyChips"));
}

void PaymentPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    SetLocalizations();
    UpdateData();
}
void PaymentPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(SellsGold() ? ObjectiveType::VisitGoldPurchasePage
                                     : ObjectiveType::VisitChipsPurchasePage,
                         visibleAtBackground);
    const VantikPanel *before = World().Get<LobbyManager>().GetPreviousPanel();
    const bool isForArena =
        !mExplanation.empty() && before && before->PanelType == PanelType::TournamentEntry;
    mVideoAdType = isForArena ? VideoAdType::EnterTournament : VideoAdType::ChipPaymentPanel;
    ShowVideo();
}
void PaymentPanel::OnHide() {
    VantikPanel::OnHide();
    World().FindComponent<TopBar>()->ShowHideVideoRewardButton(false);
}

// ---- Free chips ----

// A popup hides the bar on top, and has a button of its own.
void PaymentPanel::ShowVideo() {
    const bool isReady = !SellsGold() && World().Get<VideoAdManager>().IsVideoAdReady(mVideoAdType);
    auto &topBar = *World().FindComponent<TopBar>();
    topBar.ShowHideVideoRewardButton(isReady && mExplanation.empty());
    topBar.OnVideoRewardButtonClicked = [this] { WatchVideo(); };
    View.FreeVideo->Object().SetActive(isReady && !mExplanation.empty());
}

void PaymentPanel::WatchVideo() {
    auto &videos = World().Get<VideoAdManager>();
    const int chips = videos.GetVideoAdRewardAmount(mVideoAdType);
    videos.ShowRewardedAd(mVideoAdType, this, [this, chips](VideoAdEnd end) {
        if (end == VideoAdEnd::Refused) mOwner->ShowErrorMessageBox();
        if (end == VideoAdEnd::Watched) ShowVideoReward(chips);
        if (IsActive) ShowVideo();
    });
}
void PaymentPanel::ShowVideoReward(int chips) { // and offers another one
    CloseIfOpenedForWant();
    World().Get<LobbyManager>().ShowVideoRewards({{.ChipAmount = chips}}, mVideoAdType,
                                                 [this, chips] { ShowVideoReward(chips); });
}

void PaymentPanel::UpdateData() {
    const PlayerData &player = *mWebConnection->PlayerData;
    mPackages = SellsGold() ? Goods::GoldPackages(player) : std::vector<PaymentItemData>();
    mOffers = SellsGold() ? std::vector<OfferData>() : Goods::ChipOffers(player);
    for (size_t i = 0; i < mCards.size(); ++i) {
        mCards[i]->gameObject().SetActive(i < std::max(mPackages.size(), mOffers.size()));
        if (i < mPackages.size()) mCards[i]->UpdateData(mPackages[i], int(i) + 1);
        if (i < mOffers.size()) mCards[i]->UpdateData(mOffers[i], int(i) + 1);
    }
    PaymentItem::LightOne(mCards, mMissing);
}

// ---- Buying ----

void PaymentPanel::OnCardClicked(size_t index) {
    mOwner->PlaySound(SoundType::MenuClick, true);
    mCurrentPaymentItemSprite = mCards[index]->View.Picture->Picture;
    PaymentHelper::SendEvents(World(), SellsGold() ? "CLICKED_GOLD_PACKAGE_PURCHASE"
                                                   : "CLICKED_CHIP_PACKAGE_PURCHASE");
    if (SellsGold())
        return World().Get<StorePurchaseConnection>().Pay(
            mPackages[index], *mOwner, this,
            [this](const V2PaymentResult &result) { OnPaymentCompleted(result); });
    const OfferData offer = mOffers[index];
    World().Get<Purchases>().BuyOffer(*mOwner, *this, offer, TransactionOrigin::Shop,
                                      [this, offer] { ShowWhatCame({offer.OfferRewards.front()}); });
}

void PaymentPanel::OnPaymentCompleted(const V2PaymentResult &result) {
    if (!result.Error.empty()) return;
    PaymentHelper::SendPaymentOriginDataToBackend(*mWebConnection,
                                                  World().Get<LobbyPurchases>().PaymentOriginData);
    ShowWhatCame(result.Received());
}

// A popup has done its work: what it says isn't true any more.
void PaymentPanel::CloseIfOpenedForWant() {
    if (!mExplanation.empty()) Close();
}
void PaymentPanel::ShowWhatCame(const std::vector<ItemDetailData> &rewards) {
    CloseIfOpenedForWant();
    const auto picture = rewards.size() == 1 ? mCurrentPaymentItemSprite : nullptr; // else each has its own
    World().Get<LobbyManager>().ShowRewards(rewards, true, "ID_PurchaseSuccess", picture);
}

} // namespace UI
} // namespace Ordova
