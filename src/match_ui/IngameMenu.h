#pragma once
#include "foundation/ui/GuiPanel.h"
#include "match/Forward.h"
#include "views/Menu.h"

namespace Ordova {
inline namespace UI {

// Behind the match's menu button. The clock stands still meanwhile, unless a person at another device waits.
class IngameMenu : public GuiPanel {
public:
    Views::Menu View;

    void SetUp(IngameUIManager &interface); // after Initialize
    void ShowPanel(bool isInputAffected) override;
    using GuiPanel::ShowPanel;
};

} // namespace UI
} // namespace Ordova
