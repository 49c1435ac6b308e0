#pragma once
#include "foundation/ui/ButtonTabManager.h"

namespace Ordova {
inline namespace UI {

// A row of tabs in which the chosen one is a quarter wider than an equal share, the others share the rest,
// and two lines run from the ends of the bar to the chosen tab. All of them move when another is chosen.
class VantikTabManager : public ButtonTabManager {
public:
    static constexpr double MoveTime = 0.2; // seconds

    Engine::Ref<Engine::Widget> LeftLine, RightLine; // by these names in the bar's layout; none: no lines

    void Initialize(PanelOwner &owner) override;
    void SetSelectedIndex(int index) override; // the first time without a movement

private:
    void ShareRoom();

    std::vector<double> mOpened; // of each tab: 0 as narrow as the others, 1 as wide as the chosen one
    uint64_t mMovement = 0;
};

} // namespace UI
} // namespace Ordova
