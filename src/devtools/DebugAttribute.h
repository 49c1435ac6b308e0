#pragma once
#include <functional>
#include <string>
#include <vector>

namespace Engine {
class SceneObject;
}
namespace Ordova {

// Marks a value of a component that DebugObject shows. What a component holds is private to it, so that all
// marks stand in one list here.
struct DebugAttribute {
    std::string Name;
    std::function<std::string()> Value;

    static std::vector<DebugAttribute> Of(const Engine::SceneObject &object);
};

} // namespace Ordova
