#include "lobby/SettingsPanel.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "foundation/ui/ButtonTabManager.h"
#include "foundation/ui/GamePadAdapter.h"
#include "lobby/LanguageList.h"
#include "foundation/SettingsManager.h"

namespace Ordova {
inline namespace UI {

Ordova::SettingsManager &SettingsPanel::Settings() const {
    return *mWebConnection->SettingsManager;
}

void SettingsPanel::OnCreate() {
    gameObject().Add<GamePadAdapter>().Initialize();
    mTabs = View.Tabs->Object().Add<ButtonTabManager>();
    mTabs->TabContainerObj = View.Contents->Object();
    mTabs->Initialize(*mOwner);
    mTabs->SetSelectedIndex(0);
    mLanguages = View.Languages->Object().Add<LanguageList>();
    mLanguages->Init();
    DefaultHighlightedButton = mTabs->Buttons.front();
    Listen();
}

void SettingsPanel::Listen() {
    const Engine::Ref<Engine::Component> self = this;
    auto toggle = [&](Engine::Toggle &control, auto apply) {
        control.Changed.Add(self, [this, apply](bool on) {
            if (mReading) return;
            mOwner->PlaySound(SoundType::ButtonClick, true);
            apply(Settings(), on);
        });
    };
    auto slider = [&](Engine::Slider &control, auto apply) {
        control.Released.Add(self, [this, apply, &control] { apply(Settings(), control.Value()); });
    };
    using S = Ordova::SettingsManager;
    toggle(*View.PowerNumber, [](S &s, bool on) { s.ApplyPowerBarIndicatorActive(on); });
    toggle(*View.CloseSpin, [](S &s, bool on) { s.ApplyAutoSpinActive(on); });
    toggle(*View.Sound, [](S &s, bool on) { s.ApplySFXActive(on); });
    slider(*View.Camera, [](S &s, double value) { s.ApplyCameraSensitivity(value); });
    slider(*View.Aim, [](S &s, double value) { s.ApplyAimSensitivity(value); });
    Engine::Ref<Engine::Toggle> qualities[] = {View.Low, View.Medium, View.High};
    for (int level = 0; level < 3; ++level) {
        qualities[level]->Group = View.Quality;
        toggle(*qualities[level], [level](S &s, bool on) {
            if (!on) return;
            s.SaveAndApplyVideoSetting(level);
            s.ApplyVideoSettings(level);
        });
    }
    mLanguages->Chosen.Add(self, [this](LanguageSetting language) {
        mOwner->PlaySound(SoundType::MenuClick, true);
        Settings().ApplyLanguage(language);
        mLanguages->Show(language);
    });
}

void SettingsPanel::ReadSettings() {
    mReading = true;
    const Ordova::SettingsManager &settings = Settings();
    View.Camera->SetValue(settings.CameraSensitivity());
    View.Aim->SetValue(settings.AimSensitivity());
    View.PowerNumber->SetOn(settings.IsPowerBarIndicatorActive());
    View.CloseSpin->SetOn(settings.IsAutoCloseSpinActive());
    View.Sound->SetOn(settings.IsSfxActive());
    Engine::Ref<Engine::Toggle> qualities[] = {View.Low, View.Medium, View.High};
    qualities[settings.VideoSettings()]->SetOn(true);
    mLanguages->Show(settings.Language().value_or(LanguageSetting::English));
    mReading = false;
}

void SettingsPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    ReadSettings();
    mTabs->ResetContainerPositions();
    mTabs->ButtonPressed(0, false);
}

} // namespace UI
} // namespace Ordova
