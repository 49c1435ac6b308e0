#include "economy/CueInspectPanel.h"
#include "backend/OwnedItems.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "economy/CueInspector.h"
#include "economy/ItemLook.h"
#include "economy/LobbyPurchases.h"
#include "engine/core/World.h"
#include "foundation/Extensions.h"
#include "foundation/Localization.h"
#include "foundation/VantikAssetManager.h"
#include "foundation/ui/VantikInputManager.h"
#include "player_ui/Money.h"
#include "player_ui/StatManager.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void CueInspectPanel::OnCreate() {
    HidesTopBar = true;
    const Engine::Ref<Engine::Component> self = this;
    mInspector = View.Cue->Object().Add<Ordova::CueInspector>();
    View.Back->Clicked.Add(this, &CueInspectPanel::OnCloseButtonClicked);
    View.Equip->Clicked.Add(this, &CueInspectPanel::OnYellowButtonClicked);
    View.Recharge->Clicked.Add(self, [this] {
        mOwner->PlaySound(SoundType::Info, true);
        World().Get<LobbyPurchases>().ShowBuyItemMessage(mCueData, TransactionOrigin::Inventory, PanelType);
    });
    World().Get<LobbyPurchases>().ItemBought.Add(this, &CueInspectPanel::OnItemBoughtOrRecharge);
    World().Get<OwnedItems>().Changed.Add(this, &CueInspectPanel::SetButtonType);
    DefaultHighlightedButton = View.Equip;
    auto &pad = *World().FindComponent<VantikInputManager>();
    pad.AddSign(View.TurnSign->Object(), HotKey::RightThumbstick);
    pad.AddSign(View.CloserSign->Object(), HotKey::RightTrigger);
    pad.AddSign(View.FartherSign->Object(), HotKey::LeftTrigger);
}

// ---- What it shows ----

const UserItemData *CueInspectPanel::GetUserCueData() const {
    return World().Get<OwnedItems>().Find(mCueData.ItemData);
}

void CueInspectPanel::SetCueData(const PurchasableItemData &cueData) {
    mCueData = cueData;
    ItemLook::LightStage(*View.Stage, cueData.ItemData.ItemRarity);
    SetLocalizations();
    SetCueCharge();
    SetButtonType();
    mInspector->Clear();
    DownloadModel();
}
void CueInspectPanel::SetLocalizations() {
    View.Name->SetText(Localization::Localize(mCueData.ItemData.Description));
}

void CueInspectPanel::SetCueCharge() {
    const UserItemData *owned = GetUserCueData();
    const bool isCharged = mCueData.ItemType.ShopItemType == ShopItemType::Charged;
    View.Charge->Object().SetActive(isCharged);
    if (isCharged)
        ItemLook::ShowCharges(*View.Charge, *View.Battery, *View.Charges,
                              owned ? owned->Amount : mCueData.ItemType.ItemValue);
    const bool isEmpty = owned && isCharged && owned->Amount < 1;
    StatManager({View.Power, View.Spin, View.Helper, View.Time})
        .UpdateItemStats(mCueData.ItemData, isEmpty ? StatStateType::Passive : StatStateType::Active);
}

void CueInspectPanel::SetButtonType() {
    const UserItemData *owned = GetUserCueData();
    const bool isCharged = mCueData.ItemType.ShopItemType == ShopItemType::Charged;
    View.Recharge->Object().SetActive(owned && isCharged && owned->Amount < mCueData.ItemType.ItemValue);
    View.Equip->Object().SetActive(!owned || !owned->Equipped);
    View.Equip->Object().FindBelow<Engine::Text>()->SetKey(owned ? "ID_Equip" : "ID_Buy");
    View.Prices->Object().SetActive(!owned);
    View.ForChips->Object().SetActive(mCueData.ChipPrice > 0);
    View.ForGold->Object().SetActive(mCueData.GoldPrice > 0);
    View.ChipPrice->SetText(Money::Amount(mCueData.ChipPrice));
    View.GoldPrice->SetText(Money::Amount(mCueData.GoldPrice));
}

void CueInspectPanel::DownloadModel() {
    const std::string name = OtherExtensions::ToLower(mCueData.ItemData.ImageName);
    World().FindComponent<VantikAssetManager>()->DownloadAssetBundle(
        mWebConnection->Config.ContentHost + HelperManager::GetCueModelUrl(name), *this,
        [this, name](const Engine::ObjectTemplate &model) {
            if (name == OtherExtensions::ToLower(mCueData.ItemData.ImageName))
                mInspector->InspectCue(name, model);
        });
}

// ---- What the player does with it ----

void CueInspectPanel::OnYellowButtonClicked() {
    if (!GetUserCueData()) {
        mOwner->PlaySound(SoundType::Info, true);
        return World().Get<LobbyPurchases>().ShowBuyItemMessage(mCueData, TransactionOrigin::Shop, PanelType);
    }
    mOwner->PlaySound(SoundType::ButtonClick, true);
    World().Get<OwnedItems>().EquipItem(mCueData.ItemData);
}

// It is his now, or full again: the price is another one.
void CueInspectPanel::OnItemBoughtOrRecharge() {
    if (!IsActive) return;
    SetCueCharge();
    SetButtonType();
    if (mCueData.ItemType.ShopItemType != ShopItemType::Charged) return;
    mWebConnection->Post(Calls::GetChargedItem, mCueData.ItemData.ItemId, this, [this](const auto &result) {
        if (result.Succeeded() && result.Data.ItemData.ItemId == mCueData.ItemData.ItemId)
            mCueData = result.Data;
    });
}

void CueInspectPanel::ShowSample() {
    mWebConnection->Post(Calls::GetUserItems, {{ItemClassType::CueStick}}, this, [this](const auto &result) {
        for (const PurchasableItemData &cue : result.Data.UserItems)
            if (cue.ItemData.Name == "HarbourBlue") SetCueData(cue);
    });
}

} // namespace UI
} // namespace Ordova
