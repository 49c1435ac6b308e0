#pragma once
#include "engine/ui/Widget.h"

namespace Engine {

// The root of a tree of widgets: as large as Screen says.
class Canvas : public Widget {
public:
    int Order = 0;               // a higher one lies above
    bool ReceivesTouches = true; // false: no pointer reaches anything on it
    bool StartsByKeys = true;    // keys and pad find its first control when none is selected
};

} // namespace Engine
