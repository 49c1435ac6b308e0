#pragma once
#include "foundation/BackendTypes.h"
#include "foundation/ui/VantikPanel.h"
#include "views/Settings.h"

namespace Ordova {
class SettingsManager;
} // namespace Ordova

namespace Ordova {
inline namespace UI {
class ButtonTabManager;
class LanguageList;

// The player's settings, in tabs, and the languages beside them. All is stored at once; sliders when the
// finger leaves them.
class SettingsPanel : public VantikPanel {
public:
    Views::Settings View;

    void OnCreate() override;
    void ShowPanel() override;
    Engine::Widget *FirstByKeys() const override { return View.Contents.Get(); }

private:
    void Listen();
    void ListenToSound();
    void ListenToRows();
    void Listen(Engine::Toggle &toggle, std::function<void(bool)> apply,
                SoundType sound = SoundType::ButtonClick);
    // The control shows what is read, and what the player chooses is applied.
    void Bind(Engine::Toggle &toggle, bool (Ordova::SettingsManager::*read)() const,
              void (Ordova::SettingsManager::*apply)(bool));
    void Bind(Engine::Slider &slider, Engine::Text &percent, double (Ordova::SettingsManager::*read)() const,
              void (Ordova::SettingsManager::*apply)(double));
    void OfferCopy(Engine::Button &button, const Engine::Text &value);
    void OfferAccount(Engine::Widget &row, Engine::Button &button, LoginProvider provider);
    void OfferPage(Engine::Widget &row, Engine::Button &button, const std::string &address);

    void ReadSettings(); // into the controls, which tell nobody of it
    void AskToPlayOffline();
    Ordova::SettingsManager &Settings() const;

    Engine::Ref<ButtonTabManager> mTabs;
    Engine::Ref<LanguageList> mLanguages;
    std::vector<std::function<void()>> mReadings;
    bool mReading = false;
};

} // namespace UI
} // namespace Ordova
