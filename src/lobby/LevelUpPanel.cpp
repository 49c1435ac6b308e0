#include "lobby/LevelUpPanel.h"
#include "backend/PopupQueueItem.h"
#include "engine/core/World.h"
#include "engine/ui/Tween.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"

namespace Ordova {
inline namespace UI {

static constexpr double Opening = 0.5, Growing = 0.4; // seconds

void LevelUpPanel::ShowPopup(const PopupQueueItem &item) {
    if (!item.LevelUpData) return;
    mNewLevel = item.LevelUpData->NewLevel;
    mStars = item.LevelUpData->StarsGained;
    View.Level->SetText(std::to_string(item.LevelUpData->OldLevel));
    OpenLeaves(0);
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
        *this, Opening, [this](double t) { OpenLeaves(t); }, [this] { ShowLevel(); }, Engine::Ease::Back);
}
void LevelUpPanel::OnHide() {
    Engine::Tween::Stop(World(), mMovement);
    VantikPanel::OnHide();
}

// Folded they lie behind the medal.
void LevelUpPanel::OpenLeaves(double share) {
    constexpr double folded = 50, away = 70; // degrees, canvas units
    int side = 1;
    for (const auto &leaf : {View.LeafLeft, View.LeafRight}) {
        leaf->Alpha = std::min(1., share * 2);
        leaf->Object().Transform.LocalPosition.x = side * away * (1 - share);
        leaf->Object().Transform.LocalRotation = Engine::AngleAxis(-side * folded * (1 - share), {0, 0, 1});
        side = -side;
    }
}
void LevelUpPanel::ShowLevel() {
    View.Level->SetText(std::to_string(mNewLevel));
    const auto grow = [this](double t) {
        View.Medal->Object().Transform.LocalScale = Engine::Vector3(0.75 + 0.25 * t);
    };
    mMovement = Engine::Tween::Run(*this, Growing, grow, {}, Engine::Ease::Back);
}

} // namespace UI
} // namespace Ordova
