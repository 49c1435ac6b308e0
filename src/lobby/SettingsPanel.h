#pragma once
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

private:
    void ReadSettings(); // into the controls, which tell nobody of it
    void Listen();
    Ordova::SettingsManager &Settings() const;

    Engine::Ref<ButtonTabManager> mTabs;
    Engine::Ref<LanguageList> mLanguages;
    bool mReading = false;
};

} // namespace UI
} // namespace Ordova
