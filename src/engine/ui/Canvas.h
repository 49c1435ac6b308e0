#pragma once
#include "engine/ui/Widget.h"

namespace Engine {

// The root of a tree of widgets: 1920 units wide, as high as the screen's shape makes it.
class Canvas : public Widget {
public:
    int Order = 0;               // a higher one lies above
    bool ReceivesTouches = true; // false: no pointer reaches anything on it
    bool StartsByKeys = true;    // keys and pad find its first control when none is selected
};

} // namespace Engine
