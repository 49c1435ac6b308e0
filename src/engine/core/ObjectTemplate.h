#pragma once
#include <functional>

namespace Engine {
class SceneObject;

// Makes a scene object with all that belongs to it, as often as it is asked, as a new child of the parent.
// Empty where there is no template.
using ObjectTemplate = std::function<SceneObject &(SceneObject &parent)>;

} // namespace Engine
