#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/CurrencyInfo.h"

namespace Ordova {
inline namespace UI {

// Explains what gold and chips are for.
class CurrencyInfoPanel : public PopupPanel<Views::CurrencyInfo> {
public:
    void OnCreate() override;
};

} // namespace UI
} // namespace Ordova
