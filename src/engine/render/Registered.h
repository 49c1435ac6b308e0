#pragma once
#include "engine/core/Component.h"

namespace Engine {

// Base of the components T that the world's renderer must know while they are live: Renderer::Live<T>.
template <class T>
class Registered : public Component {
public:
    void OnEnable() override;
    void OnDisable() override;
};

} // namespace Engine
