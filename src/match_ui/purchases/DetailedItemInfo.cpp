#include "match_ui/purchases/DetailedItemInfo.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "economy/ItemLook.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/purchases/IngamePurchases.h"
#include "player_ui/Money.h"
#include "player_ui/StatManager.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void DetailedItemInfo::Initialize(V2VantikGameManager &gameManager) {
    mGameManager = gameManager;
    gameObject().Add<RemotePictures>();
    gameObject().SetSiblingIndex(Layer);
    gameManager.IngameUIManager->AddSheetBelowBoard(*View.Sheet, *View.Close);
    View.Chip->SetButtonProperties([this] { Recharge(PriceType::Chip); });
    View.Gold->SetButtonProperties([this] { Recharge(PriceType::Gold); });
    View.Close->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        mGameManager->IngameUIManager->PlaySound(SoundType::MenuClick, true);
        gameObject().SetActive(false);
    });
}

void DetailedItemInfo::Fill(const ItemData &item, std::optional<int> charges) {
    View.Name->SetText(Localization::Localize(item.Description));
    View.Charge->Object().SetActive(charges.has_value());
    if (charges) ItemLook::ShowCharges(*View.Charge, *View.Battery, *View.Charges, *charges);
    ItemLook::LightStage(*View.Stage, item.ItemRarity);
    StatManager({View.Power, View.Spin, View.Helper, View.Time})
        .UpdateItemStats(item, charges == 0 ? StatStateType::Passive : StatStateType::Active);
    gameObject().SetActive(true);
    gameObject().Find<RemotePictures>()->Show(*View.Picture, HelperManager::GetImageUrl(item.ImageName));
}

void DetailedItemInfo::ShowPanel(const UserItemData &equippedItem, bool isThisPlayers) {
    const bool isCharged = equippedItem.ItemData.ItemType.ShopItemType == ShopItemType::Charged;
    Fill(equippedItem.ItemData,
         isThisPlayers && isCharged ? std::optional(equippedItem.Amount) : std::nullopt);
    View.Description->Object().SetActive(false);
    View.Prices->Object().SetActive(false);
}

void DetailedItemInfo::ShowPanel(const PurchasableItemData &recharge, bool isQuick) {
    mRecharge = recharge;
    mIsQuick = isQuick;
    Fill(recharge.ItemData, recharge.CurrentAmount);
    View.Description->Object().SetActive(true);
    View.Description->SetText(
        recharge.CurrentAmount > 0
            ? Localization::Localize("ID_RechargeNow")
            : FormatText(Localization::Localize("ID_YourItemIsOutOfCharge"),
                         HelperManager::GetLocalizedItemType(recharge.ItemData.ItemClass)));
    View.Prices->Object().SetActive(true);
    for (const auto &[button, currency] :
         {std::pair(View.Chip, PriceType::Chip), {View.Gold, PriceType::Gold}}) {
        const int price = Money::PriceOf(recharge, currency);
        button->Object().SetActive(price > 0);
        button->NameText()->SetText(Money::Amount(price));
    }
}

void DetailedItemInfo::OnFrame() {
    View.Sheet->Alpha = !mGameManager->Object().Find<IngamePurchases>()->IsShopOpen();
}

void DetailedItemInfo::Recharge(PriceType currency) {
    mGameManager->IngameUIManager->PlaySound(SoundType::MenuClick, true);
    mGameManager->Object().Find<IngamePurchases>()->RechargeItemPopup(
        mRecharge, currency, mIsQuick, [this] { gameObject().SetActive(false); });
}

} // namespace UI
} // namespace Ordova
