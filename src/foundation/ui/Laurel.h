#pragma once
#include "engine/ui/Widget.h"

namespace Ordova {

// Two leaves that frame what was won.
struct Laurel {
    Engine::Ref<Engine::Widget> Left, Right;
    void Open(double share) const; // at 0 they lie folded behind it
};

} // namespace Ordova
