#pragma once
#include "foundation/ui/ButtonTabManager.h"

namespace Ordova {
inline namespace UI {

// A row of tabs in which the chosen one is a quarter wider than an equal share, the others share the rest,
// and two lines run from the ends of the bar to the chosen tab.
class VantikTabManager : public ButtonTabManager {
public:
    Engine::Ref<Engine::Widget> LeftLine, RightLine; // none: no lines

    void SetSelectedIndex(int index) override;
};

} // namespace UI
} // namespace Ordova
