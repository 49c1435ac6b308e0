#pragma once
#include "engine/ui/Button.h"
#include "foundation/ui/PanelOwner.h"

namespace Ordova {
inline namespace UI {

// A bar of tabs and the contents of one of them. Sits on the object whose children are the tab buttons. The
// chosen tab shows the ":on" form of its look. On a screen, L1 and R1 of a pad step through the tabs.
class ButtonTabManager : public VantikBehaviour {
public:
    Engine::Ref<Engine::SceneObject>
        TabContainerObj; // its children are the contents, in the order of the tabs
    std::vector<Engine::Ref<Engine::Button>> Buttons;
    int SelectedIndex = 0;

    Engine::Event<int> OnButtonPressed; // a tab was chosen, by whomever

    virtual void Initialize(PanelOwner &owner); // collects the tabs; once
    virtual void SetSelectedIndex(int index);   // without an event
    void ButtonPressed(int index, bool playSound);
    void OpenLeftTab() { Step(-1); } // to the next one that is offered; the last one follows the first
    void OpenRightTab() { Step(1); }
    void ResetContainerPositions(); // scrolls all contents back to their beginning

private:
    int Beside(int way) const; // the next one that is offered; the open one, if there is no other
    void Step(int way);
    void ShowKeys();
    Engine::Ref<PanelOwner> mOwner;
};

} // namespace UI
} // namespace Ordova
