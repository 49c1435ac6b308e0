#pragma once
#include "foundation/ui/PanelRegistry.h"

namespace Engine {
class Image;
}
namespace Ordova {
inline namespace UI {

// The screens of a place, and which of them lie on each other. One screen moves at a time; until it has
// arrived nothing takes input, and later requests wait their turn. Popups lie above all full screens, and
// what is put below TopBarRoot between the two. Sits on a canvas.
class PanelStack : public PanelOwner {
public:
    void OnCreate() override;
    // Where its screens come from. Each type once, before it is opened.
    void RegisterPanels(const PanelRegistry &panels);
    void RegisterPanel(PanelType panelType, VantikPanel &panel); // one that is there already
    void Begin(PanelType home); // is there without coming in, and stays at the bottom

    bool HasPanel(PanelType panelType) const override { return mPanels.count(panelType) > 0; }
    VantikPanel *FindPanel(PanelType panelType) override;
    void GoToPanel(PanelType panelType) override; // brings it to the top if it is open already
    void ShowMessageBox(const MessageBoxData &data) override;
    void Close(VantikPanel &panel) override { PullAPanelFromStack(panel.PanelType); }
    // Closes the screen on top, as soon as it has arrived; nothing, when it is already going.
    void Back() override;
    void SendEvent(const std::string &category, const std::string &action, const std::string &label,
                   int64_t value) override;
    void CloseAllPopups(); // also those below a full screen
    // Closes a screen wherever it lies, at once if another one is on top; one that still waits to be opened
    // won't be.
    void PullAPanelFromStack(PanelType panelType);

    VantikPanel *CurrentPanel() const { return mCurrentPanel.Get(); }
    VantikPanel *GetPreviousPanel(); // the one below; none: nullptr
    bool IsPanelAlreadyInStack(PanelType panelType) const;
    bool IsShowHideAnimationActive() const { return mIsAnimating; }
    Engine::SceneObject &PanelsRoot() const { return *mPanelsRoot; } // where screens that aren't open hang
    Engine::SceneObject &TopBarRoot() const { return *mTopBarRoot; } // takes input below full screens only

protected:
    virtual void BackAtHome() {}                                  // there is nothing to go back to
    virtual void SetBackButtonsVisibility(bool /*visible*/) {}    // of the bar on top: is there a way back?
    virtual Engine::PicturePtr MakeBackdrop() { return nullptr; } // for screens whose layout has a `backdrop`
    virtual void SetTableDrawn(bool /*drawn*/) {}                 // false while backdrops hide it

    Engine::Component *FindByClass(const std::type_info &type) override;
    Engine::SceneObject *ScreenOnTop() const override;

private:
    struct Known {
        const std::type_info *Class;
        Engine::Ref<VantikPanel> Panel; // once it is made
        std::function<VantikPanel &(Engine::SceneObject &parent)> Make;
    };
    Engine::Routine OpenPanelRoutine(PanelType panelType);
    Engine::Routine BackRoutine(Engine::Ref<VantikPanel> panel);
    Engine::Routine CloseRoutine(PanelType panelType);
    void CloseOpenPanel(PanelType panelType);
    void Prepare(PanelType panelType, VantikPanel &panel);
    void UpdatePanelStack(bool back);
    void GoBack();
    bool HasWayBack(size_t count);     // from the uppermost of so many
    void ShowWhatIsSeen(size_t count); // of the lowest ones
    void ShowTopBar();                 // unless a screen hides it
    void AnimationManager_Started(bool show);
    void AnimationManager_ShowAnimationCompleted();
    void AnimationManager_HideAnimationCompleted();
    void SetAnimating(bool animating);
    void TakeAway(VantikPanel &panel); // without a movement
    static Engine::Image *BackdropOf(const VantikPanel &screen);
    void DrawTableWhereSeen();

    std::map<PanelType, Known> mPanels;
    std::vector<PanelType> mPageStack; // the top one last
    std::vector<PanelType> mRequested; // to be opened once nothing moves
    Engine::Ref<VantikPanel> mCurrentPanel;
    Engine::Ref<Engine::SceneObject> mPanelsRoot, mStackedPanelsRoot, mTopBarRoot, mPopupPanelsRoot;
    bool mIsAnimating = false, mIsHiding = false;
};

} // namespace UI
} // namespace Ordova
