#pragma once
#include "foundation/VantikBehaviour.h"

namespace Engine {
class Mesh;
class MeshRenderer;
} // namespace Engine
namespace Ordova {
inline namespace UI {

// Makes the mesh of a light blade: a long frustum with a short, narrower tip, standing on its lower end.
class LaserCuePBladeCreator : public VantikBehaviour {
public:
    Engine::Ref<Engine::MeshRenderer> MeshFilter; // shows it
    double BladeHeight = 1;
    double BottomRadius = 0.01, TopRadius = 0.008;
    double BladeTipPercent = 0.02;      // share of the height
    double BladeTipRadiusPercent = 0.5; // of the upper radius
    int NumberOfSides = 16;

    void OnStart() override;

private:
    void AddFrustum(Engine::Mesh &mesh, double height, double bottomRadius, double topRadius, double at,
                    bool closedBelow) const;
};

} // namespace UI
} // namespace Ordova
