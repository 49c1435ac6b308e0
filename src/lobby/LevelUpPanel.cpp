#include "lobby/LevelUpPanel.h"
#include "backend/PopupQueueItem.h"
#include "engine/core/World.h"
#include "engine/ui/Tween.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"
#include "foundation/ui/Laurel.h"

namespace Ordova {
inline namespace UI {

static constexpr double Opening = 0.5, Growing = 0.4; // seconds

void LevelUpPanel::ShowPopup(const PopupQueueItem &item) {
    if (!item.LevelUpData) return;
    mNewLevel = item.LevelUpData->NewLevel;
    mStars = item.LevelUpData->StarsGained;
    View.Level->SetText(std::to_string(item.LevelUpData->OldLevel));
    Laurel{View.LeafLeft, View.LeafRight}.Open(0);
    SetLocalizations();
}
void LevelUpPanel::ShowSample() {
    ShowPopup({.LevelUpData = OrdovaService::LevelUpData{23, 24, 2, 0}});
}
void LevelUpPanel::SetLocalizations() {
    View.StarImage->Object().SetActive(mStars > 0);
    View.Stars->Object().SetActive(mStars > 0);
    View.Stars->SetText(
        FormatText(Localization::Localize("ID_YouEarnedX"), Counted("ID_AmountStar", mStars)));
}

void LevelUpPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(visibleAtBackground);
    mOwner->PlaySound(SoundType::LevelUp, true);
    mMovement = Engine::Tween::Run(
        *this, Opening, [leaves = Laurel{View.LeafLeft, View.LeafRight}](double t) { leaves.Open(t); },
        [this] { ShowLevel(); }, Engine::Ease::Back);
}
void LevelUpPanel::OnHide() {
    Engine::Tween::Stop(World(), mMovement);
    VantikPanel::OnHide();
}

void LevelUpPanel::ShowLevel() {
    View.Level->SetText(std::to_string(mNewLevel));
    View.Sparks->Burst();
    const auto grow = [this](double t) {
        View.Medal->Object().Transform.LocalScale = Engine::Vector3(0.75 + 0.25 * t);
    };
    mMovement = Engine::Tween::Run(*this, Growing, grow, {}, Engine::Ease::Back);
}

} // namespace UI
} // namespace Ordova
