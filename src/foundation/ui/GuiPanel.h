#pragma once
#include "engine/ui/Selectable.h"
#include "foundation/ui/PanelOwner.h"
#include "foundation/ui/ShowHideAnimation.h"
#include <vector>

namespace Ordova {
inline namespace UI {
class GuiPanel;

// The overlays of a match, and those that are open, the newest last: keys and pads begin in this one.
class GuiPanelList : public PanelOwner {
public:
    std::vector<Engine::Ref<GuiPanel>> OpenPanels;

    Place PanelPlace() const override { return Place::Match; }

    void AddToPanelList(GuiPanel &panel); // lists it once
    void RemoveFromPanelList(GuiPanel &panel);
    // The back key: goes to the newest one, unless that is still moving. False: none is open.
    bool GoBackInPanelList();

protected:
    Engine::Component *FindByClass(const std::type_info &type) override;
    Engine::SceneObject *ScreenOnTop() const override;

private:
    friend class GuiPanel;
    void StartKeysAnew();
    Engine::Selectable *DefaultOnTop() const;
    std::vector<Engine::Ref<GuiPanel>> mPanels; // all that were initialised
};

// Base of the overlays of a match: menus, questions, the result. A component on the root object of its
// layout, which is inactive while it is hidden.
class GuiPanel : public VantikBehaviour {
public:
    bool FirstTimeShown = false; // it was shown since Initialize
    bool IsVisible = false;      // from the request to show it until it has faded out
    Engine::Ref<Engine::Selectable> DefaultHighlightedButton; // where keys and pads begin; set it before

    virtual void Initialize(GuiPanelList &openPanels); // once, before the first show
    virtual void ShowPanel(bool isInputAffected);      // true: no touches until it is there
    void ShowPanel() { ShowPanel(true); }
    virtual void HidePanel();
    virtual void BackInput() { HidePanel(); }
    bool IsAnimationActive() const { return mShowHideAnimation && mShowHideAnimation->IsAnimationActive(); }

protected:
    virtual void ShowHideAnimation_ShowAnimationCompleted() {}
    virtual void ShowHideAnimation_HideAnimationCompleted(); // hides the object
    virtual void OnPanelShownForFirstTime() {}

private:
    Engine::Ref<GuiPanelList> mOpenPanels;
    Engine::Ref<ShowHideAnimation> mShowHideAnimation;
};

} // namespace UI
} // namespace Ordova
