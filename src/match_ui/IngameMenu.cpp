#include "match_ui/IngameMenu.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "foundation/SettingsManager.h"
#include "foundation/ui/NavigationExtension.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/HowToPlayPanel.h"
#include "match_ui/IngameUIManager.h"

namespace Ordova {
inline namespace UI {

void IngameMenu::SetUp(IngameUIManager &interface) {
    Initialize(interface);
    const Engine::Ref<Engine::Component> self = this;
    const auto onClick = [&](Engine::Button &button, auto action) {
        button.Clicked.Add(self, [this, &interface, action] {
            interface.PlaySound(SoundType::ButtonClick, true);
            HidePanel();
            action();
        });
    };
    onClick(*View.Resume, [] {});
    onClick(*View.HowToPlay, [&interface] { interface.HowToPlay->ShowPanel(); });
    onClick(*View.Leave, [&interface] {
        if (!interface.GameManager->IsTutorial) interface.ShowQuitMessageBox(); // a lesson is skipped instead
    });
    DefaultHighlightedButton = View.Resume;
    NavigationExtension::SetVerticalNavigation(
        {View.Resume.Get(), View.HowToPlay.Get(), View.SoundOn.Get(), View.Leave.Get()}, true, {});
    View.SoundOn->Changed.Add(self, [&interface](bool on) {
        SettingsManager &settings = interface.GameManager->GameSettingsManager();
        if (on == SettingsManager::SoundMuted) settings.ToggleMuteSound();
        interface.PlaySound(SoundType::ButtonClick, true);
    });
    View.Root->Events().Clicked.Add(self, [this, &interface](const Engine::Pointer &pointer) {
        if (World().Get<Engine::Interface>().WidgetAt(pointer.Position) != View.Root.Get()) return;
        interface.PlaySound(SoundType::ButtonClick, true); // beside the menu
        HidePanel();
    });
}

void IngameMenu::ShowPanel(bool isInputAffected) {
    View.SoundOn->SetOn(!SettingsManager::SoundMuted);
    GuiPanel::ShowPanel(isInputAffected);
}

} // namespace UI
} // namespace Ordova
