#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/TicketInfo.h"

namespace Ordova {
inline namespace UI {

// What tickets are for, and where they come from.
class ChallangesTicketInfoPanel : public VantikPanel {
public:
    Views::TicketInfo View;

    void OnCreate() override {
        View.Close->Clicked.Add(this, &ChallangesTicketInfoPanel::OnCloseButtonClicked);
        DefaultHighlightedButton = View.Close;
    }
    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override {
        VantikPanel::Initialize(owner, panelType);
        ShowOption = ShowPanelOption::Popup;
        AnimationManager().Rising = View.Dialog;
    }
};

} // namespace UI
} // namespace Ordova
