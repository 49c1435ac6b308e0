#include "foundation/ui/ButtonTabManager.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "engine/ui/PadKey.h"
#include "engine/ui/ScrollView.h"
#include "foundation/ui/GamePadAdapter.h"
#include "foundation/ui/VantikPanel.h"

namespace Ordova {
inline namespace UI {

void ButtonTabManager::Initialize(PanelOwner &owner) {
    mOwner = owner;
    for (Engine::SceneObject *child : gameObject().Children()) {
        auto *button = child->Find<Engine::Button>();
        if (!button) continue;
        const int index = int(Buttons.size());
        Buttons.push_back(button);
        button->Navigation.Mode = Engine::NavigationMode::None; // a pad has L1 and R1 for them
        button->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, index] {
            if (index != SelectedIndex) ButtonPressed(index, true);
        });
    }
    auto *pad = gameObject().FindAbove<GamePadAdapter>();
    if (auto *panel = gameObject().FindAbove<VantikPanel>(); panel && !pad) {
        pad = &panel->gameObject().Add<GamePadAdapter>();
        pad->Initialize();
    }
    if (!pad) return;
    pad->AddGamepadAction(GamePadActionType::L1, [this] { OpenLeftTab(); });
    pad->AddGamepadAction(GamePadActionType::R1, [this] { OpenRightTab(); });
}

void ButtonTabManager::SetSelectedIndex(int index) {
    SelectedIndex = index;
    for (int i = 0; i < int(Buttons.size()); ++i) {
        if (!Buttons[i]) continue;
        Buttons[i]->On = i == index;
        Buttons[i]->Object().Tag = i == index ? "NoPointerEnterSound" : ""; // a click would do nothing
    }
    ShowKeys();
    if (!TabContainerObj || TabContainerObj->Children().size() != Buttons.size()) return;
    for (int i = 0; i < int(Buttons.size()); ++i) TabContainerObj->Children()[i]->SetActive(i == index);
}

int ButtonTabManager::Beside(int way) const {
    const int count = int(Buttons.size());
    for (int i = 1; i < count; ++i) {
        const int index = (SelectedIndex + way * i + count * i) % count;
        if (Buttons[size_t(index)]->Object().ActiveSelf()) return index;
    }
    return SelectedIndex;
}

// Those beside the open one show which button of the pad leads there.
void ButtonTabManager::ShowKeys() {
    const int left = Beside(-1), right = Beside(1);
    for (int i = 0; i < int(Buttons.size()); ++i) {
        Engine::SceneObject &tab = Buttons[size_t(i)]->Object();
        auto *key = tab.Find<Engine::PadKey>();
        if (!key) key = &tab.Add<Engine::PadKey>();
        key->Name = i == left && i < SelectedIndex ? "l1" : i == right && i > SelectedIndex ? "r1" : "";
    }
}

void ButtonTabManager::ButtonPressed(int index, bool playSound) {
    if (playSound && mOwner) mOwner->PlaySound(SoundType::MenuClick, true);
    SetSelectedIndex(index);
    OnButtonPressed(index);
}
void ButtonTabManager::Step(int way) {
    auto &interface = World().Get<Engine::Interface>();
    const int index = Beside(way);
    if (index == SelectedIndex || interface.IsHidden(*Buttons[size_t(index)])) return;
    if (auto *panel = gameObject().FindAbove<VantikPanel>()) panel->LastHighlightedButton = nullptr;
    interface.Select(nullptr); // the next direction leads into what is opened
    ButtonPressed(index, true);
}
void ButtonTabManager::ResetContainerPositions() {
    std::vector<Engine::ScrollView *> contents;
    if (TabContainerObj) TabContainerObj->FindAll(contents);
    for (Engine::ScrollView *content : contents) content->SetOffset(0);
}

} // namespace UI
} // namespace Ordova
