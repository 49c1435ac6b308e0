#include "economy/PurchasePanel.h"
#include "backend/PictureUrls.h"
#include "economy/ItemLook.h"
#include "foundation/ui/NavigationExtension.h"
#include "foundation/ui/RemotePictures.h"
#include "views/Looks.h"

namespace Ordova {
inline namespace UI {

void PurchasePanel::OnCreate() {
    gameObject().Add<RemotePictures>();
    View.Close->Clicked.Add(this, &PurchasePanel::OnCloseButtonClicked);
}

void PurchasePanel::Ask(const OrdovaService::ItemData &item, MessageBoxData question) {
    mItem = item;
    mQuestion = std::move(question);
    if (!mIsGoing) Fill(); // else when it comes back
}
void PurchasePanel::ShowPanel() {
    mIsGoing = false;
    Fill();
    VantikPanel::ShowPanel();
}
void PurchasePanel::HidePanel() {
    mIsGoing = true;
    VantikPanel::HidePanel();
}

void PurchasePanel::Fill() {
    mUnanswered = mQuestion.CloseAction;
    ItemLook::LightStage(*View.Stage, mItem.ItemRarity);
    gameObject().Find<RemotePictures>()->Show(*View.Picture, HelperManager::GetImageUrl(mItem.ImageName));
    View.Title->SetText(mQuestion.Title);
    View.Description->SetText(mQuestion.Description);
    const Engine::Ref<VantikButton> buttons[] = {View.First, View.Second};
    NavigationExtension::Selectables used;
    for (size_t i = 0; i < std::size(buttons); ++i) {
        const bool isUsed = i < mQuestion.Buttons.size();
        buttons[i]->Object().SetActive(isUsed);
        if (!isUsed) continue;
        const MessageBoxButtonData &data = mQuestion.Buttons[i];
        buttons[i]->SetButtonProperties(data.Name, data.Image, [this, i] { Press(i); });
        buttons[i]->SetLook(Looks::Primary, data.ColorType == MessageBoxButtonData::Blue);
        used.push_back(buttons[i].Get());
    }
    DefaultHighlightedButton = used.empty() ? View.Close.Get() : used.back();
    NavigationExtension::SetHorizontalNavigation(used, true, {.Up = View.Close.Get()});
}

void PurchasePanel::Press(size_t button) {
    mOwner->PlaySound(SoundType::MenuClick, true);
    const auto action = mQuestion.Buttons[button].ClickEvent;
    if (action) mUnanswered = nullptr;
    Close(); // first: the action may ask the next question
    if (action) action();
}
void PurchasePanel::OnHide() {
    VantikPanel::OnHide();
    if (const auto unanswered = std::exchange(mUnanswered, nullptr)) unanswered();
}

void PurchasePanel::ShowSample() {
    OrdovaService::ItemData cue;
    cue.ImageName = "HarbourBlue";
    cue.ItemRarity = OrdovaService::ItemRarityType::Rare;
    Ask(cue, {.Title = "Buy Harbour Blue for Chips",
              .Description = "Buy Harbour Blue for 4,000 Chips?\nYou have 48,250 Chips.",
              .Buttons = {{"Buy"}, {"Cancel", {}, MessageBoxButtonData::Yellow}}});
}

} // namespace UI
} // namespace Ordova
