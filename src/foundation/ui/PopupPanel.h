#pragma once
#include "foundation/ui/VantikPanel.h"

namespace Ordova {
inline namespace UI {

// Base of the popups: what lies below stays in sight, and the part that the layout names `Dialog` rises as it
// opens.
//
//     class RateUsPanel : public PopupPanel<Views::RateUs> { ... };
template <class Layout>
class PopupPanel : public VantikPanel {
public:
    Layout View;

    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override {
        VantikPanel::Initialize(owner, panelType);
        ShowOption = ShowPanelOption::Popup;
        if constexpr (requires { View.Dialog; }) AnimationManager().Rising = View.Dialog;
    }
};

} // namespace UI
} // namespace Ordova
