#pragma once
#include "engine/ui/Selectable.h"

namespace Engine {

// A row that is only read: keys and a pad select it, so that its list scrolls there, and nothing presses it.
class ListRow : public Selectable {
public:
    ListRow() {
        Interactable = false;
        Browsable = true;
    }
};

} // namespace Engine
