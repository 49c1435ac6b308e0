#include "match_ui/purchases/RechargePopupPanel.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "economy/ItemLook.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/purchases/DetailedItemInfo.h"
#include "match_ui/purchases/IngamePurchases.h"
#include "protocol/UserData.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void RechargePopupPanel::Initialize(V2VantikGameManager &gameManager) {
    mGameManager = gameManager;
    gameObject().Add<RemotePictures>();
    gameObject().SetSiblingIndex(DetailedItemInfo::Layer);
    gameManager.IngameUIManager->AddSheetBelowBoard(*View.Strip, *View.Later);
    const Engine::Ref<Engine::Component> self = this;
    View.Yes->Clicked.Add(this, &RechargePopupPanel::OnYesButtonClicked);
    View.Later->Clicked.Add(self, [this] {
        mGameManager->IngameUIManager->PlaySound(SoundType::ButtonClick, true);
        gameObject().SetActive(false);
    });
}

void RechargePopupPanel::ShowPanel(const std::vector<Guid> &outOfChargeItems) {
    if (gameObject().ActiveSelf()) return;
    const auto item =
        std::ranges::find_if(outOfChargeItems, [this](const Guid &id) { return !mShownItems.count(id); });
    if (item == outOfChargeItems.end()) return;
    const auto &owned = mGameManager->WebConnection->PlayerData->UserData->UserItems;
    const auto mine =
        std::ranges::find(owned, *item, [](const UserItemData &each) { return each.ItemData.ItemId; });
    if (mine == owned.end()) return;
    mSelectedItem = *item;
    mShownItems.insert(*item);
    View.Question->SetText(FormatText(Localization::Localize("ID_RechargeInfo"),
                                      HelperManager::GetLocalizedItemType(mine->ItemData.ItemClass)));
    ItemLook::LightStage(*View.Stage, mine->ItemData.ItemRarity);
    gameObject().SetActive(true);
    gameObject().Find<RemotePictures>()->Show(*View.Picture,
                                              HelperManager::GetImageUrl(mine->ItemData.ImageName));
}

void RechargePopupPanel::OnYesButtonClicked() {
    mGameManager->IngameUIManager->PlaySound(SoundType::ButtonClick, true);
    gameObject().SetActive(false);
    mGameManager->Object().Find<IngamePurchases>()->OfferRecharge(mSelectedItem, true);
}

} // namespace UI
} // namespace Ordova
