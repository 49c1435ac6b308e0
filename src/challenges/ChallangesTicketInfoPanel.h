#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/TicketInfo.h"

namespace Ordova {
inline namespace UI {

// What tickets are for, and where they come from.
class ChallangesTicketInfoPanel : public PopupPanel<Views::TicketInfo> {
public:
    void OnCreate() override {
        View.Close->Clicked.Add(this, &ChallangesTicketInfoPanel::OnCloseButtonClicked);
        DefaultHighlightedButton = View.Close;
    }
};

} // namespace UI
} // namespace Ordova
