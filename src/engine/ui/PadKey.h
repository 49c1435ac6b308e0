#pragma once
#include "engine/core/Component.h"
#include <string>

namespace Engine {

// A button of the pad that presses the control on the same object: `key=` of a layout. Which one each name
// stands for, and when they count, is the game's matter.
class PadKey : public Component {
public:
    std::string Name;
};

} // namespace Engine
