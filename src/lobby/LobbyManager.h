#pragma once
#include "foundation/ui/VantikPanel.h"
#include <map>

namespace Ordova {
class TableBackdrop;
}
namespace Ordova {
inline namespace UI {
class IngameAudioManager;

// The lobby: its screens, and which of them lie on each other. One screen moves at a time; until it has
// arrived nothing else takes input, and later requests wait their turn. Popups lie above all full screens.
// Sits on the object "Lobby_Canvas".
class LobbyManager : public PanelOwner {
public:
    void OnCreate() override;
    void OnDestroy() override;
    // Each screen once, before it is opened.
    void RegisterPanel(PanelType panelType, VantikPanel &panel);
    void Begin(PanelType home); // is there without coming in, and stays at the bottom

    VantikPanel *FindPanel(PanelType panelType) const override;
    void GoToPanel(PanelType panelType) override;
    void Back() override; // closes the screen on top; at home it asks whether to quit
    void PlaySound(SoundType sound, bool normalSoundVolume) override;

    VantikPanel *CurrentPanel() const { return mCurrentPanel.Get(); }
    VantikPanel *GetPreviousPanel() const; // the one below; none: nullptr
    bool IsShowHideAnimationActive() const { return mIsAnimating; }
    Engine::SceneObject &PanelsRoot() const { return *mPanelsRoot; } // where screens that aren't open hang

    std::function<void()> AskToQuit;     // what Back does at home
    Engine::Ref<TableBackdrop> Backdrop; // shown out of focus by screens whose layout has a `backdrop`

private:
    Engine::Routine OpenPanelRoutine(PanelType panelType);
    void UpdatePanelStack(bool back);
    void AnimationManager_Started(bool show);
    void AnimationManager_ShowAnimationCompleted();
    void AnimationManager_HideAnimationCompleted();
    void SetBlocker(bool on);
    void DrawTableWhereSeen();

    std::map<PanelType, Engine::Ref<VantikPanel>> mPanelTypeToVantikPanel;
    std::vector<PanelType> mPageStack; // the top one last
    Engine::Ref<VantikPanel> mCurrentPanel;
    Engine::Ref<Engine::SceneObject> mPanelsRoot, mStackedPanelsRoot, mPopupPanelsRoot, mBlocker;
    Engine::Ref<IngameAudioManager> mSounds;
    bool mIsAnimating = false;
};

} // namespace UI
} // namespace Ordova
