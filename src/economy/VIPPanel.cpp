#include "economy/VIPPanel.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "backend/VantikUrlManager.h"
#include "backend/WebApiConnection.h"
#include "economy/ItemLook.h"
#include "economy/LobbyPurchases.h"
#include "economy/PaymentHelper.h"
#include "economy/VipBonus.h"
#include "economy/store/StorePurchaseConnection.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include "lobby/UserDataRefresh.h"
#include "player_ui/Money.h"
#include "protocol/GameData.h"
#include "protocol/UserData.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void VIPPanel::OnCreate() {
    const Engine::Ref<Engine::Component> self = this;
    View.Close->Clicked.Add(this, &VIPPanel::OnCloseButtonClicked);
    const WebConfig &config = mWebConnection->Config;
    View.Weekly->Clicked.Add(self, [this, &config] { Subscribe(config.VipWeekly); });
    View.Monthly->Clicked.Add(self, [this, &config] { Subscribe(config.VipMonthly); });
    View.Claim->Clicked.Add(this, &VIPPanel::OnClaimButtonClicked);
    View.Info->Clicked.Add(this, &VIPPanel::OnInfoButtonClicked);
    const auto offer = [&](Engine::Button &link, const std::string &page) {
        link.Object().SetActive(!page.empty());
        link.Clicked.Add(self, [this, &page] {
            mOwner->PlaySound(SoundType::MenuClick, true);
            OpenPage(page);
        });
    };
    offer(*View.Privacy, config.PrivacyPage);
    offer(*View.Terms, config.TermsPage);
    mBonus = World().FindComponent<VipBonus>();
    mBonus->Updated.Add(this, &VIPPanel::ShowBonus);
    World().Get<UserDataRefresh>().OnUserDataUpdated.Add(this, [this] {
        if (IsActive) ShowMembership(); // it may be over, or bought elsewhere
    });
    auto &pictures = gameObject().Add<RemotePictures>();
    const auto show = [&](Engine::Image &image, const std::string &name) {
        pictures.ShowAlways(image, HelperManager::GetImageUrl(name));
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
    mBonus->SendGetDailyBonusRewardRequest();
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
    const auto offer = [this](Engine::Widget &button, Engine::Text &price, const std::string &name) {
        const PaymentItemData *product = FindProduct(name);
        button.Object().SetActive(product);
        if (product) price.SetText(Money::PriceOf(*product));
    };
    offer(*View.Weekly, *View.WeeklyPrice, mWebConnection->Config.VipWeekly);
    offer(*View.Monthly, *View.MonthlyPrice, mWebConnection->Config.VipMonthly);
    ShowBonus();
}

// ---- Subscribing ----

void VIPPanel::Subscribe(const std::string &name) {
    mOwner->PlaySound(SoundType::MenuClick, true);
    const PaymentItemData *product = FindProduct(name);
    if (!product) return;
    World().Get<StorePurchaseConnection>().Pay(
        *product, *mOwner, this, [this](const V2PaymentResult &result) {
            if (!result.Error.empty()) return;
            World().Get<LobbyPurchases>().SayThatItIsPaid();
            PaymentHelper::SendPaymentOriginDataToBackend(*mWebConnection, PaymentOrigin::VIPPanel);
            ShowMembership();
            mBonus->SendGetDailyBonusRewardRequest();
        });
}

void VIPPanel::OnInfoButtonClicked() {
    mOwner->PlaySound(SoundType::Info, true);
    MessageBoxData terms{.Title = Say("ID_Subscribe")};
    for (int i = 0; i < 4; ++i) { // not every store needs that many
        const std::string line = "ID_" + ("SubscriptionInfo" + std::to_string(i));
        if (Say(line) != line) terms.Description += (terms.Description.empty() ? "" : "\n") + Say(line);
    }
    const WebConfig &config = mWebConnection->Config;
    for (const auto &[name, page] : {std::pair("ID_PrivacyPolicy", &config.PrivacyPage),
                                     std::pair("ID_TermsOfService", &config.TermsPage)})
        if (!page->empty())
            terms.Buttons.push_back(
                {Say(name), [this, page] { OpenPage(*page); }, MessageBoxButtonData::Yellow});
    terms.Buttons.push_back({Say("ID_Ok")});
    mOwner->ShowMessageBox(terms);
}
void VIPPanel::OpenPage(const std::string &address) {
    World().Get<VantikUrlManager>().OpenUrl(address);
}

// ---- The gift of the day ----

void VIPPanel::ShowBonus() {
    const VipBonus::Gift &next = mBonus->Next;
    View.Xp->SetText(Money::Amount(next.XpBonus) + " " + Say("ID_XP_Caps"));
    View.Gold->SetText(Money::InWords(next.GoldBonus.value_or(0), PriceType::Gold));
    View.Chips->SetText(Money::InWords(next.ChipBonus.value_or(0), PriceType::Chip));
    OnFrame();
}

void VIPPanel::OnFrame() {
    using namespace std::chrono;
    const auto left = mBonus->TimeLeft();
    View.Claim->Object().SetActive(mBonus->IsReady());
    View.ClaimTime->Object().SetActive(mWebConnection->PlayerData->UserData->IsVipPlayer && left > 0s);
    if (left > 0s)
        View.ClaimTime->SetText(
            FormatText(Say("ID_NewRewardsInDMS"), left / 1h, left % 1h / 1min, left % 1min / 1s));
    const auto vip = mBonus->VipTimeLeft();
    View.MemberTime->Object().SetActive(vip.has_value());
    if (vip) View.MemberTime->SetText(Say("ID_TimeRemaining") + " " + ItemLook::TimeLeftText(*vip));
}

void VIPPanel::OnClaimButtonClicked() {
    mOwner->PlaySound(SoundType::MenuClick, true);
    mOwner->EnableBlocker(*this);
    mBonus->Claim([this](bool succeeded) {
        mOwner->DisableBlocker(*this);
        if (!succeeded) mOwner->ShowErrorMessageBox();
    });
}

} // namespace UI
} // namespace Ordova
