#pragma once
#include "engine/render/Material.h"
#include "engine/render/Registered.h"
#include "engine/render/SceneDraws.h"

namespace Engine {
class Camera;

// Something that the renderer draws as long as it is live, visible, and on a layer that the camera sees.
class Renderable : public Registered<Renderable> {
public:
    bool Visible = true;
    std::shared_ptr<Engine::Material> Material; // shared; give an object its own copy to change it alone
    // Adds what there is to draw in this frame. Changes nothing.
    virtual void Collect(SceneDraws &draws, const Camera &camera) const = 0;
};

} // namespace Engine
