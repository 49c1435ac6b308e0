#pragma once
#include "engine/core/Component.h"
#include <functional>
#include <string>

namespace Engine {
class Image;
}
namespace Ordova {

// How a chest moves wherever one is opened: it shakes, and then its lid flies up.
class ChestAnimation {
public:
    static void Shake(Engine::Component &owner, Engine::Image &chest, std::function<void()> done);
    static void Open(Engine::Component &owner, Engine::Image &chest,
                     const std::string &imageName); // of the item
};

} // namespace Ordova
