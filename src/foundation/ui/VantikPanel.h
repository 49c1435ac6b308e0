#pragma once
#include "engine/ui/Selectable.h"
#include "foundation/ui/PanelAnimationManager.h"
#include "foundation/ui/PanelOwner.h"

namespace Ordova {
inline namespace UI {
struct PopupQueueItem;

// Base of every screen of the lobby. A screen is a component on the root object of its layout:
//
//     SettingsPanel &settings = MakePanel<SettingsPanel>(panelsRoot);
//
// Its owner opens, stacks, hides and refocuses it through the operations below, in a fixed order: Initialize;
// then, each time, ShowPanel, OnVisibilityChanged(true), OnShown, and at last OnVisibilityChanged(false),
// OnHide. A subclass that overrides one calls the base's.
class VantikPanel : public VantikBehaviour {
public:
    Ordova::PanelType PanelType = Ordova::PanelType::Main;
    ShowPanelOption ShowOption = ShowPanelOption::HidePrevious; // how it is stacked; set it in Initialize
    Engine::Ref<Engine::Selectable> DefaultHighlightedButton;   // where keys and pads begin
    Engine::Ref<Engine::Selectable> LastHighlightedButton;      // selected when another screen came on top
    bool IsActive = false;                                      // from OnShown until OnHide
    bool IsVisible = false;                                     // on top of the stack
    bool FirstTimeShown = false;                                // ShowPanel has run since Initialize
    bool BeginsSelected = false; // keys and pads needn't go to the first control: it is selected at once
    bool HidesTopBar = false;    // the lobby's, until another full screen covers this one

    Engine::Event<> OnHideEvent;
    Engine::Event<bool> VisibilityChanged;

    PanelAnimationManager &AnimationManager() const; // on the same object; made when there is none

    virtual void Initialize(PanelOwner &owner, Ordova::PanelType panelType); // forgets all of the above
    virtual void ShowPanel();
    virtual void HidePanel(); // Back: a screen that doesn't call the base's stays
    virtual void Focus();     // from here on keys and pads begin on this screen
    // Asked when they do: a control, or whatever holds some, whose uppermost one counts.
    virtual Engine::Widget *FirstByKeys() const { return DefaultHighlightedButton.Get(); }
    virtual void OnShown(bool visibleAtBackground); // true: a popup over it has gone
    void OnShown(OrdovaService::ObjectiveType objective,
                 bool visibleAtBackground); // being seen counts as a step
    virtual void OnHide();
    virtual void OnVisibilityChanged(bool visibility);
    virtual void ShowPopup(const PopupQueueItem &) {} // what a queued popup is to show
    virtual bool CanShow(const PopupQueueItem &) const {
        return true;
    } // false: it has gone since, and is left out
    virtual void ShowSample() {} // believable data, for a screen that ./play --screen opens
    virtual void OnCloseButtonClicked();

    // Closes this screen, also when it is still on its way or another one lies on top by then: for what comes
    // later than the press that asked for it, such as an answer.
    void Close();

protected:
    virtual void OnShownForFirstTime() {}
    // Fills all texts that code writes. Within Initialize, before OnCreate, and at each change of language.
    virtual void SetLocalizations() {}

    Engine::Ref<PanelOwner> mOwner;
    Engine::Ref<WebApiConnection> mWebConnection; // the owner's

private:
    void FillTexts();
    uint64_t mLanguageHandler = 0;
};

// Builds the layout of a panel's View below the parent, inactive, and puts the panel on its root. The panel
// finds its widgets in its field View from OnCreate on.
template <class Panel>
Panel &MakePanel(Engine::SceneObject &parent) {
    const decltype(Panel::View) view(parent, false);
    return view.Root->Object().template Add<Panel>([&view](Panel &panel) { panel.View = view; });
}

} // namespace UI
} // namespace Ordova
