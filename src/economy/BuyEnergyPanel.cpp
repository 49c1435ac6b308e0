#include "economy/BuyEnergyPanel.h"
#include "backend/WebApiConnection.h"
#include "economy/EnergyClock.h"
#include "economy/Purchases.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "outside_services/VideoAdManager.h"
#include "player_ui/Money.h"
#include "protocol/ShopData.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {
using namespace std::chrono;
using OrdovaService::Calls::GetEnergyPrice;

void BuyEnergyPanel::OnCreate() {
    const Engine::Ref<Engine::Component> self = this;
    View.Close->Clicked.Add(this, &BuyEnergyPanel::OnCloseButtonClicked);
    View.Wait->Clicked.Add(this, &BuyEnergyPanel::OnCloseButtonClicked);
    View.Watch->Clicked.Add(this, &BuyEnergyPanel::OnVideoADButtonClicked);
    View.RefillNow->Clicked.Add(this, &BuyEnergyPanel::OnRefillButtonClicked);
    View.GetIt->Clicked.Add(self, [this] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        Close();
        mOwner->GoToPanel(PanelType::VIPPanel);
    });
    DefaultHighlightedButton = View.RefillNow;
    mWebConnection->UserEnergyUpdated.Add(this, &BuyEnergyPanel::ShowEnergy);
}

void BuyEnergyPanel::SetLocalizations() {
    View.Wait->NameText()->SetText(Say("ID_Wait"));
    View.Watch->NameText()->SetText(Say("ID_WatchAd"));
    View.Get->SetText(FormatText(Say("ID_Get_X"), 1));
    View.GetNow->SetText(FormatText(Say("ID_Get_X"), 1));
}

void BuyEnergyPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(visibleAtBackground);
    ShowEnergy();
    mWebConnection->Post(GetEnergyPrice, this, [this](const auto &result) {
        if (!result.Succeeded()) return;
        mRefillCost = result.Data.RefillCost;
        ShowEnergy();
    });
}

void BuyEnergyPanel::ShowEnergy() {
    const PlayerData &player = *mWebConnection->PlayerData;
    const int count = player.UserData->EnergyCount, capacity = player.EnergyCapacity();
    View.GetIt->Object().Parent()->SetActive(mOwner->HasPanel(PanelType::VIPPanel) &&
                                             !player.UserData->IsVipPlayer);
    View.Energy->SetText(std::to_string(count) + "/" + std::to_string(capacity));
    int i = 0;
    for (Engine::SceneObject *cell : View.Cells->Object().Children()) {
        cell->SetActive(i < capacity);
        cell->Find<Engine::Widget>()->On = i++ < count;
    }
    View.RefillNow->NameText()->SetText(mRefillCost ? Money::Amount(mRefillCost) : "");
    View.RefillNow->Interactable = mRefillCost && count < capacity;
    View.Watch->Interactable =
        count < capacity && World().Get<VideoAdManager>().IsVideoAdReady(VideoAdType::RechargeEnergy);
}

void BuyEnergyPanel::OnFrame() {
    const auto left = World().FindComponent<EnergyClock>()->TimeLeft();
    View.RefillTime->SetText(FormatText(Say("ID_InXmXs"), left / 1min, left % 1min / 1s));
}

// ---- The ways to it ----

void BuyEnergyPanel::OnRefillButtonClicked() {
    mOwner->PlaySound(SoundType::MenuClick, true);
    World().Get<Purchases>().RefillEnergy(*mOwner, *this, mRefillCost, [this] { Close(); });
}

void BuyEnergyPanel::OnVideoADButtonClicked() {
    mOwner->PlaySound(SoundType::MenuClick, true);
    World().Get<VideoAdManager>().ShowRewardedAd(VideoAdType::RechargeEnergy, this, [this](VideoAdEnd end) {
        if (end == VideoAdEnd::Watched) Close();
        if (end == VideoAdEnd::Refused) mOwner->ShowErrorMessageBox();
    });
}

} // namespace UI
} // namespace Ordova
