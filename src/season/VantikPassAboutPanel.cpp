#include "season/VantikPassAboutPanel.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "economy/ItemLook.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/ui/RemotePictures.h"
#include "protocol/GameData.h"
#include "protocol/LoginData.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void VantikPassAboutPanel::OnCreate() {
    HidesTopBar = true;
    const Engine::Ref<Engine::Component> self = this;
    gameObject().Add<RemotePictures>();
    View.Left->Clicked.Add(self, [this] { ShowPage(0); });
    View.Right->Clicked.Add(self, [this] { ShowPage(1); });
    View.Continue->Clicked.Add(self, [this] {
        if (mVisiblePanelIndex == 1) return OnCloseButtonClicked();
        mOwner->PlaySound(SoundType::ButtonClick, true);
        ShowPage(1);
    });
    View.Dot1->Changed.Add(self, [this](bool) { ShowPage(0); });
    View.Dot2->Changed.Add(self, [this](bool) { ShowPage(1); });
    DefaultHighlightedButton = View.Continue;
}

void VantikPassAboutPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    ShowPictures();
    ShowPage(0);
}

void VantikPassAboutPanel::SetLocalizations() {
    View.Season->SetText(
        FormatText(Localization::Localize("ID_SeasonVantikPass"), mWebConnection->PlayerData->Season()));
}

void VantikPassAboutPanel::ShowPage(int index) {
    mVisiblePanelIndex = index;
    const bool isFirst = index == 0;
    for (const auto &part : {View.Text1, View.Image1}) part->Object().SetActive(isFirst);
    for (const auto &part : {View.Text2, View.Image2}) part->Object().SetActive(!isFirst);
    View.Dot1->On = isFirst;
    View.Dot2->On = !isFirst;
    View.Left->Interactable = !isFirst;
    View.Right->Interactable = isFirst;
    View.Continue->Object().FindBelow<Engine::Text>()->SetKey(isFirst ? "ID_ContinueWithoutQuestion"
                                                                      : "ID_VantikPassAboutClose");
}

// The best that this season has, side by side.
void VantikPassAboutPanel::ShowPictures() {
    const SeasonRewards &rewards = mWebConnection->PlayerData->GameData->SeasonRewards;
    const auto best = [](const std::vector<SeasonRewardData> &track) {
        const auto rarity = [](const SeasonRewardData &reward) {
            return reward.RewardedItem.ItemData ? int(reward.RewardedItem.ItemData->ItemRarity) : -1;
        };
        return track.empty() ? ItemDetailData() : std::ranges::max_element(track, {}, rarity)->RewardedItem;
    };
    const auto show = [this](Engine::Image &image, const ItemDetailData &reward) {
        gameObject().Find<RemotePictures>()->Show(image, HelperManager::GetRewardUrl(reward));
    };
    const auto light = [](Engine::Widget &stage, const ItemDetailData &reward) {
        ItemLook::LightStage(stage, reward);
    };
    const ItemDetailData free = best(rewards.FreePassRewards), paid = best(rewards.VantikPassRewards);
    show(*View.RankReward, free);
    show(*View.FreeReward, free);
    show(*View.PaidReward, paid);
    light(*View.FreeStage, free);
    light(*View.PaidStage, paid);
}

} // namespace UI
} // namespace Ordova
