/*
 * Shows a trophy from the popup queue: ShowPopup fills in picture and name and makes both
 * invisible, then OnShown plays the sound and lets them appear one after the other. ShowSample
 * takes the same path with a made-up item.
 */
#include "social/TrophyEarnedPanel.h"
#include "backend/PictureUrls.h"
#include "backend/PopupQueueItem.h"
#include "engine/ui/Tween.h"
#include "foundation/Localization.h"

namespace Ordova {
inline namespace UI {

constexpr double PictureDelay = 0.5, NameDelay = 0.2, Length = 0.25; // seconds

bool TrophyEarnedPanel::CanShow(const PopupQueueItem &item) const {
    // The order matters: the trophy may only be looked at once the details are known to be there.
    // ShowPopup relies on this check before it dereferences both.
    return item.ItemDetailData && item.ItemDetailData->TrophyItemData;
}
void TrophyEarnedPanel::ShowPopup(const PopupQueueItem &item) {
    if (!CanShow(item)) return;
    const auto &trophy = *item.ItemDetailData->TrophyItemData;
    mPictures->Show(*View.Picture, HelperManager::GetTrophyUrl(trophy.Name));
    View.Name->SetText(Localization::Localize(trophy.Description));
    View.Picture->Alpha = View.Name->Alpha = 0;
}

void TrophyEarnedPanel::OnShown(bool visibleAtBackground) {
    MomentPanel::OnShown(visibleAtBackground);
    mOwner->PlaySound(SoundType::Trophy, true);
    PlayTrophyAnimations();
}

void TrophyEarnedPanel::PlayTrophyAnimations() {
    const auto appear = [this](Engine::Widget &widget) {
        Engine::Tween::Run(*this, Length,
                           [&widget](double t) {
                               widget.Alpha = t;
                               // Grows from 0.7 to full size as t goes from 0 to 1; halfway it is
                               // 0.85.
                               widget.Object().Transform.LocalScale = Engine::Vector3(float(0.7 + 0.3 * t));
                           },
                           {});
    };
    // The picture appears from 0.5 to 0.75 s, the name from 0.7 to 0.95 s, so they overlap
    // slightly. The lambda is copied, as this method has returned by then.
    After(PictureDelay, [this, appear] { appear(*View.Picture); }, "picture");
    After(PictureDelay + NameDelay, [this, appear] { appear(*View.Name); }, "name");
}

void TrophyEarnedPanel::ShowSample() {
    ShowPopup({.PanelType = PanelType,
               .ItemDetailData = OrdovaService::ItemDetailData{
                   .TrophyItemData = OrdovaService::TrophyItemData{.Name = "RankedChampion",
                                                                   .Description = "ID_RankedChampion"}}});
}

} // namespace UI
} // namespace Ordova
