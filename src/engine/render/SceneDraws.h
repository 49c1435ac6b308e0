#pragma once
#include "engine/math/Math.h"
#include <vector>

namespace Engine {
class Material;
class Mesh;

// What the renderables of a scene ask to be drawn in one frame.
struct SceneDraw {
    Engine::Material *Material;
    Engine::Mesh *Mesh; // nullptr: a sphere
    Matrix4 Place;      // from the mesh to the world
    Vector4 Color{1}, Pattern{0};
    bool Mirrored = false;
};
using SceneDraws = std::vector<SceneDraw>;

} // namespace Engine
