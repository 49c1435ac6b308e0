#pragma once
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"
#include <memory>

namespace Engine {
class LineRenderer;
class Material;
class MeshRenderer;
} // namespace Engine

namespace Ordova {

// The lamp over the table: as somebody who plays at this device raises his camera towards it, it fades away,
// and is gone before it could hide a ball; afterwards it comes back slowly.
class V2TransparentDecoration : public VantikBehaviour {
public:
    static constexpr double FadeInSeconds = 0.25;

    Engine::Ref<Engine::MeshRenderer> TableLampLod0;
    Engine::Ref<Engine::LineRenderer> Glow; // in the air about it
    // The transparent one shows the share of its _Color's alpha.
    std::shared_ptr<Engine::Material> TransparentTableLampMat, DefaultTableLampMat;
    double LampBottom = 0;                  // its height, in metres
    double FadesFrom = 0.3, GoneFrom = 0.1; // metres below it, of the camera
    Engine::Vector4 OpaqueColor{0.8, 0.8, 0, 1}, TransColor{0.8, 0.8, 0, 0};

    void OnFrame() override;

private:
    double IsInTheWay() const; // 0..1
    Engine::Ref<TableMatch> mMatch;
    double mTransparency = 0; // 0..1
};

} // namespace Ordova
