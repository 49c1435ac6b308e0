#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/EquipmentInfo.h"

namespace Ordova {
inline namespace UI {

// Explains in two pages what equipment does, and that it wants to be recharged.
class EquipmentInfoPanel : public PopupPanel<Views::EquipmentInfo> {
public:
    void OnCreate() override;

protected:
    void SetLocalizations() override;

private:
    void Turn(int pages); // stops at the ends
    void UpdateUI();

    int mVisiblePanelIndex = 0; // stays from one showing to the next
};

} // namespace UI
} // namespace Ordova
