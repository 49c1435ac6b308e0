#include "economy/ExpiredItemsPanel.h"
#include "backend/PictureUrls.h"
#include "backend/PopupQueueItem.h"
#include "economy/ItemLook.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include "player_ui/StatManager.h"

namespace Ordova {
inline namespace UI {

void ExpiredItemsPanel::OnCreate() {
    gameObject().Add<RemotePictures>();
    View.Close->Clicked.Add(this, &ExpiredItemsPanel::OnCloseButtonClicked);
    View.Continue->Clicked.Add(this, &ExpiredItemsPanel::OnCloseButtonClicked);
    DefaultHighlightedButton = View.Continue;
}

void ExpiredItemsPanel::ShowPopup(const PopupQueueItem &popup) {
    if (!popup.ItemDetailData || !popup.ItemDetailData->ItemData) return;
    const OrdovaService::ItemData &item = *popup.ItemDetailData->ItemData;
    View.Name->SetText(Localization::Localize(item.Description));
    ItemLook::LightStage(*View.Stage, item.ItemRarity);
    gameObject().Find<RemotePictures>()->Show(*View.Picture, HelperManager::GetImageUrl(item.ImageName));
    StatManager({View.Power, View.Spin, View.Helper, View.Time}).UpdateItemStats(item, StatStateType::Active);
}

void ExpiredItemsPanel::ShowSample() {
    OrdovaService::ItemData glove;
    glove.Description = "ID_GloveClassic";
    glove.ImageName = "GloveClassic";
    glove.ItemRarity = OrdovaService::ItemRarityType::Common;
    glove.Spin = 10;
    ShowPopup({.ItemDetailData = OrdovaService::ItemDetailData{.ItemData = glove}});
}

} // namespace UI
} // namespace Ordova
