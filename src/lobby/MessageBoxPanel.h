#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/MessageBox.h"

namespace Ordova {
inline namespace UI {

struct MessageBoxButtonData {
    enum ButtonType { Blue, Yellow }; // Blue: what is offered, filled. Yellow: quiet
    std::string Name;
    std::function<void()> ClickEvent;
    ButtonType ColorType = Blue;
};

// The lobby's one dialog: a question or a notice with up to two buttons. Its texts are shown as they are
// given.
class MessageBoxPanel : public VantikPanel {
public:
    Views::MessageBox View;

    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    // Opens it, or fills it anew when it is open. Its buttons don't close it by themselves.
    void ShowMessageBox(const std::string &title, const std::string &description,
                        const std::vector<MessageBoxButtonData> &buttons);
};

} // namespace UI
} // namespace Ordova
