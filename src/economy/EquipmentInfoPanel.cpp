#include "economy/EquipmentInfoPanel.h"
#include "engine/ui/Toggle.h"
#include "foundation/Localization.h"
#include "player_ui/Money.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

void EquipmentInfoPanel::OnCreate() {
    const Engine::Ref<Engine::Component> self = this;
    View.Close->Clicked.Add(this, &EquipmentInfoPanel::OnCloseButtonClicked);
    View.Left->Clicked.Add(self, [this] { Turn(-1); });
    View.Right->Clicked.Add(self, [this] { Turn(1); });
    int page = 0;
    for (Engine::SceneObject *dot : View.Dots->Object().Children())
        dot->Find<Engine::Toggle>()->Changed.Add(self, [this, page = page++](bool) {
            Turn(page - mVisiblePanelIndex);
            UpdateUI(); // the press has switched the dot, too
        });
    DefaultHighlightedButton = View.Close;
    UpdateUI();
}

void EquipmentInfoPanel::Turn(int pages) {
    const int last = int(View.Pages->Object().Children().size()) - 1;
    const int page = std::clamp(mVisiblePanelIndex + pages, 0, last);
    if (page == mVisiblePanelIndex) return;
    mOwner->PlaySound(SoundType::ButtonClick, true);
    mVisiblePanelIndex = page;
    UpdateUI();
}

void EquipmentInfoPanel::UpdateUI() {
    const auto &pages = View.Pages->Object().Children();
    for (int i = 0; i < int(pages.size()); ++i) {
        pages[size_t(i)]->SetActive(i == mVisiblePanelIndex);
        View.Dots->Object().Children()[size_t(i)]->Find<Engine::Widget>()->On = i == mVisiblePanelIndex;
    }
    View.Left->Object().SetActive(mVisiblePanelIndex > 0);
    View.Right->Object().SetActive(mVisiblePanelIndex + 1 < int(pages.size()));
    SetLocalizations();
}

void EquipmentInfoPanel::SetLocalizations() {
    constexpr int examplePrice = 50;
    View.Title->SetText(
        Localization::Localize(mVisiblePanelIndex ? "ID_ChargeInformationTitle" : "ID_Information"));
    View.ForChips->SetText(Money::Amount(examplePrice));
    View.ForGold->SetText(Money::Amount(1));
}

} // namespace UI
} // namespace Ordova
