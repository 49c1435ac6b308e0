#include "economy/VIPPanel.h"
#include "backend/HelperManager.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/GameData.h"
#include "backend/contracts/UserData.h"
#include "economy/LobbyPurchases.h"
#include "economy/Money.h"
#include "economy/store/StorePurchaseConnection.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

static constexpr const char *Weekly = "vip.Weekly", *Monthly = "vip.Monthly"; // products

static std::string Say(const char *key) {
    return Localization::Localize(key);
}

void VIPPanel::OnCreate() {
    const Engine::Ref<Engine::Component> self = this;
    View.Close->Clicked.Add(this, &VIPPanel::OnCloseButtonClicked);
    View.Weekly->Clicked.Add(self, [this] { Subscribe(Weekly); });
    View.Monthly->Clicked.Add(self, [this] { Subscribe(Monthly); });
    View.Claim->Clicked.Add(this, &VIPPanel::OnClaimButtonClicked);
    View.Info->Clicked.Add(this, &VIPPanel::OnInfoButtonClicked);
    View.Privacy->Object().SetActive(false); // this version has neither page
    View.Terms->Object().SetActive(false);
    auto &pictures = gameObject().Add<RemotePictures>();
    const auto show = [&](Engine::Image &image, const std::string &name) {
        pictures.Show(image, HelperManager::GetImageUrl(mWebConnection->Config.ContentHost, name));
    };
    using HelperManager::GetVirtualCurrencyImageName;
    show(*View.PictureXp, "Booster");
    show(*View.PictureGold, GetVirtualCurrencyImageName(VirtualCurrencySizeType::Small, PriceType::Gold));
    show(*View.PictureChips, GetVirtualCurrencyImageName(VirtualCurrencySizeType::Medium, PriceType::Chip));
}

void VIPPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(visibleAtBackground);
    World().Get<LobbyPurchases>().PaymentOriginData = PaymentOrigin::VIPPanel;
    ShowMembership();
    SendGetDailyBonusRewardRequest();
}

const PaymentItemData *VIPPanel::FindProduct(const std::string &name) const {
    const auto &items = mWebConnection->PlayerData->GameData->PaymentItems;
    const auto found = std::ranges::find(items, name, &PaymentItemData::Name);
    return found == items.end() ? nullptr : &*found;
}

void VIPPanel::ShowMembership() {
    const bool isVip = mWebConnection->PlayerData->UserData->IsVipPlayer;
    View.Become->Object().SetActive(!isVip);
    View.Member->Object().SetActive(isVip);
    View.Offers->Object().SetActive(!isVip);
    const auto offer = [this](Engine::Widget &button, Engine::Text &price, const char *name) {
        const PaymentItemData *product = FindProduct(name);
        button.Object().SetActive(product);
        if (product) price.SetText(product->Currency + " " + product->Price);
    };
    offer(*View.Weekly, *View.WeeklyPrice, Weekly);
    offer(*View.Monthly, *View.MonthlyPrice, Monthly);
    ShowBonus();
}

// ---- Subscribing ----

void VIPPanel::Subscribe(const char *name) {
    mOwner->PlaySound(SoundType::MenuClick, true);
    const PaymentItemData *product = FindProduct(name);
    if (!product) return;
    World().Get<StorePurchaseConnection>().Pay(
        *product, *mOwner, this, [this](const V2PaymentResult &result) {
            if (!result.Error.empty()) return;
            mWebConnection->Post(Calls::SetPaymentOrigin, {{}, PaymentOrigin::VIPPanel});
            PlayerData &player = *mWebConnection->PlayerData;
            player.UserData->IsVipPlayer = true;
            mWebConnection->UpdateUserEnergy(player.EnergyCapacity());
            ShowMembership();
            SendGetDailyBonusRewardRequest();
        });
}

void VIPPanel::OnInfoButtonClicked() {
    mOwner->PlaySound(SoundType::Info, true);
    std::string terms;
    for (const char *line :
         {"ID_SubscriptionInfo0", "ID_SubscriptionInfo1", "ID_SubscriptionInfo2", "ID_SubscriptionInfo3"})
        terms += (terms.empty() ? "" : "\n") + Say(line);
    mOwner->ShowMessageBox({.Title = Say("ID_Subscribe"), .Description = terms, .Buttons = {{Say("ID_Ok")}}});
}

// ---- The gift of the day ----

void VIPPanel::SendGetDailyBonusRewardRequest() {
    mWebConnection->Post(Calls::GetVipBonus, this, [this](const auto &result) {
        if (!result.Succeeded()) return;
        mBonus = result.Data;
        ShowBonus();
    });
}

void VIPPanel::ShowBonus() {
    View.Xp->SetText(Money::Amount(mBonus.XpBonus) + " " + Say("ID_XP_Caps"));
    View.Gold->SetText(Money::Amount(mBonus.GoldBonus.value_or(0)) + " " + Money::NameOf(PriceType::Gold));
    View.Chips->SetText(Money::Amount(mBonus.ChipBonus.value_or(0)) + " " + Money::NameOf(PriceType::Chip));
    OnFrame();
}

void VIPPanel::OnFrame() {
    using namespace std::chrono;
    const PlayerData &player = *mWebConnection->PlayerData;
    const bool mayClaim = player.UserData->IsVipPlayer && mBonus.RemainingToClaim;
    const auto now = system_clock::now() - player.TimeDif; // the backend's
    const auto left = mayClaim ? ceil<seconds>(*mBonus.RemainingToClaim - now) : seconds(0);
    View.Claim->Object().SetActive(mayClaim && left <= 0s);
    View.ClaimTime->Object().SetActive(mayClaim && left > 0s);
    if (left > 0s)
        View.ClaimTime->SetText(
            FormatText(Say("ID_NewRewardsInDMS"), left / 1h, left % 1h / 1min, left % 1min / 1s));
}

void VIPPanel::OnClaimButtonClicked() {
    mOwner->PlaySound(SoundType::MenuClick, true);
    mOwner->EnableBlocker(*this);
    mWebConnection->Post(Calls::ClaimVipBonus, {mBonus.PlayerRewardId}, this, [this](const auto &result) {
        mOwner->DisableBlocker(*this);
        if (!result.Succeeded())
            mOwner->ShowErrorMessageBox();
        else {
            mWebConnection->PlayerData->UserData->XP = result.Data.FinalXp;
            mWebConnection->UpdateUserCurrency(result.Data.FinalChips, result.Data.FinalGolds);
        }
        SendGetDailyBonusRewardRequest();
    });
}

} // namespace UI
} // namespace Ordova
