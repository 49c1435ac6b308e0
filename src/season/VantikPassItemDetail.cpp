#include "season/VantikPassItemDetail.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "economy/CueInspector.h"
#include "economy/ItemLook.h"
#include "economy/OpenChestPanel.h"
#include "foundation/EnumNames.h"
#include "foundation/Extensions.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ODCommonConstants.h"
#include "foundation/VantikAssetManager.h"
#include "foundation/ui/PanelOwner.h"
#include "foundation/ui/RemotePictures.h"
#include "player_ui/StatManager.h"
#include <strings.h>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

VantikPassItemDetail &VantikPassItemDetail::Make(Engine::SceneObject &place, PanelOwner &owner, Form form) {
    const Views::RewardDetail view(place);
    view.Root->Object().Add<RemotePictures>();
    auto &box = view.Root->Object().Add<VantikPassItemDetail>([&](VantikPassItemDetail &made) {
        made.View = view;
        made.mOwner = owner;
        made.mPlace = place;
    });
    if (form == Form::LyingDown) {
        constexpr float width = 560;
        view.Root->Place.Flow = Engine::Flow::Row;
        view.About->Place.Width = width;
    }
    view.View->Clicked.Add(&box, &VantikPassItemDetail::ViewChest);
    box.ResetUI();
    return box;
}

void VantikPassItemDetail::ResetUI() {
    mCueDownloadName.clear();
    if (mInspector) mInspector->Clear();
    gameObject().Find<RemotePictures>()->Clear(View.Picture->Object());
    for (Engine::Widget *part :
         {static_cast<Engine::Widget *>(&*View.Cue), &*View.Charge, &*View.Duration, &*View.Strengths,
          static_cast<Engine::Widget *>(&*View.View), static_cast<Engine::Widget *>(&*View.Turn)})
        part->Object().SetActive(false);
    mPlace->SetActive(false);
}

void VantikPassItemDetail::FillInfo(const ItemDetailData &reward) {
    ResetUI();
    mReward = reward;
    mPlace->SetActive(true);
    View.Name->SetText(HelperManager::GetItemDescription(reward));
    View.Rarity->SetText(FillRarityText(reward));
    ItemLook::LightStage(*View.Stage, reward);
    // Also under a cue, until its model is there.
    gameObject().Find<RemotePictures>()->Show(*View.Picture, HelperManager::GetRewardUrl(reward));
    if (reward.ItemData) ShowItem(*reward.ItemData);
}

void VantikPassItemDetail::ShowItem(const ItemData &item) {
    const ShopItemType kind = item.ItemType.ShopItemType;
    if (kind == ShopItemType::Charged)
        ItemLook::ShowCharges(*View.Charge, *View.Battery, *View.Charges, item.ItemType.ItemValue);
    View.Duration->Object().SetActive(kind == ShopItemType::Periodic);
    View.Days->SetText(HelperManager::GetItemDurationText({.ItemData = item}));
    View.Strengths->Object().SetActive(item.IsEquipable());
    StatManager({View.Power, View.Spin, View.Helper, View.Time}).UpdateItemStats(item, StatStateType::Active);
    View.View->Object().SetActive(item.ItemClass == ItemClassType::Chest);
    if (item.ItemClass == ItemClassType::CueStick) ShowCue(OtherExtensions::ToLower(item.ImageName));
}

std::string VantikPassItemDetail::FillRarityText(const ItemDetailData &reward) {
    if (const auto &item = reward.ItemData) {
        if (strcasecmp(item->ItemId.c_str(), ODCommonConstants::FreeRanksForNextSeasonItemId) == 0)
            return Say("ID_NextSeasonBonus");
        if (item->ItemClass == ItemClassType::Booster && item->XPBoost > 0) // its name says what it is
            return FormatText(Say("ID_XMoreXP"), item->XPBoost);
        const std::string kind = Say("ID_" + std::string(NameOfMember(item->ItemClass)));
        return item->IsEquipable() ? HelperManager::GetRarityName(reward) + " | " + kind : kind;
    }
    if (reward.ChipAmount || reward.GoldAmount) return Say("ID_Currency");
    if (reward.XPAmount) return Say("ID_XP_Caps");
    return reward.TrophyItemData ? Say("ID_Trophy") : "";
}

// The newest choice counts, in whatever order the models arrive.
void VantikPassItemDetail::ShowCue(const std::string &name) {
    mCueDownloadName = name;
    World().FindComponent<VantikAssetManager>()->DownloadAssetBundle(
        mOwner->WebConnection->Config.ContentHost + HelperManager::GetCueModelUrl(name), *this,
        [this, name](const Engine::ObjectTemplate &model) {
            if (name != mCueDownloadName || !model) return;
            View.Cue->Object().SetActive(true); // only then can it show something
            if (!mInspector) {
                mInspector = View.Cue->Object().Add<CueInspector>();
                mInspector->IsZoomEnabled = false;
                mInspector->IsInSquare = View.Root->Place.Flow != Engine::Flow::Row;
            }
            mInspector->InspectCue(name, model);
            gameObject().Find<RemotePictures>()->Clear(View.Picture->Object());
            View.Turn->Object().SetActive(true);
        });
}

void VantikPassItemDetail::ViewChest() {
    mOwner->PlaySound(SoundType::MenuClick, true);
    mOwner->Open(&OpenChestPanel::PreviewChest, mReward.ItemData.value_or(ItemData()));
}

} // namespace UI
} // namespace Ordova
