#pragma once
#include "engine/ui/Widget.h"

namespace Ordova {
inline namespace UI {

// Shows nothing, yet lets no touch through to what lies below it, as long as it is enabled.
class GuiCollider : public Engine::Widget {
public:
    bool TakesPointer() const override { return true; }
};

} // namespace UI
} // namespace Ordova
