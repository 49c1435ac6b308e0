#include "economy/ingame/OutOfChargePanel.h"
#include "backend/HelperManager.h"
#include "backend/WebApiConnection.h"
#include "economy/ItemLook.h"
#include "economy/Money.h"
#include "economy/StatManager.h"
#include "economy/ingame/IngamePurchases.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"

namespace Ordova {
inline namespace UI {

void OutOfChargePanel::Initialize(V2VantikGameManager &gameManager) {
    mGameManager = gameManager;
    gameObject().Add<RemotePictures>();
    gameObject().SetSiblingIndex(Layer);
    View.Prices->Object().SetActive(true);
    View.Chip->SetButtonProperties([this] { Recharge(PriceType::Chip); });
    View.Gold->SetButtonProperties([this] { Recharge(PriceType::Gold); });
    View.Close->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        mGameManager->IngameUIManager->PlaySound(SoundType::MenuClick, true);
        gameObject().SetActive(false);
    });
}

void OutOfChargePanel::ShowItem(const OrdovaService::PurchasableItemData &rechargeItem) {
    mCurrentItem = rechargeItem;
    const OrdovaService::ItemData &item = rechargeItem.ItemData;
    View.Name->SetText(Localization::Localize(item.Description));
    View.Description->SetText(FormatText(Localization::Localize("ID_YourItemIsOutOfCharge"),
                                         HelperManager::GetLocalizedItemType(item.ItemClass)));
    for (const auto &[button, currency] :
         {std::pair(View.Chip, PriceType::Chip), {View.Gold, PriceType::Gold}}) {
        const int price = Money::PriceOf(rechargeItem, currency);
        button->Object().SetActive(price > 0);
        button->NameText()->SetText(Money::Amount(price));
    }
    ItemLook::LightStage(*View.Stage, item.ItemRarity);
    StatManager({View.Power, View.Spin, View.Helper, View.Time}).UpdateItemStats(item, StatStateType::Active);
    gameObject().SetActive(true);
    gameObject().Find<RemotePictures>()->Show(
        *View.Picture,
        HelperManager::GetImageUrl(mGameManager->WebConnection->Config.ContentHost, item.ImageName));
}

void OutOfChargePanel::Recharge(PriceType currency) {
    mGameManager->IngameUIManager->PlaySound(SoundType::MenuClick, true);
    mGameManager->Object().Find<IngamePurchases>()->RechargeItemPopup(
        mCurrentItem, currency, true, [this] { gameObject().SetActive(false); });
}

} // namespace UI
} // namespace Ordova
