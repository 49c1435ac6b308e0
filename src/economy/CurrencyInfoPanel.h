#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/CurrencyInfo.h"

namespace Ordova {
inline namespace UI {

// Explains what gold and chips are for.
class CurrencyInfoPanel : public VantikPanel {
public:
    Views::CurrencyInfo View;

    void OnCreate() override;
    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
};

} // namespace UI
} // namespace Ordova
