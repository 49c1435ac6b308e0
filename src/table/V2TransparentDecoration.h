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

// The lamp over the table: while somebody at this device plays and his camera rises into it, it fades away,
// and comes back afterwards.
class V2TransparentDecoration : public VantikBehaviour {
public:
    static constexpr double FadeOutSeconds = 0.5, FadeInSeconds = 0.25;

    Engine::Ref<Engine::MeshRenderer> TableLampLod0;
    Engine::Ref<Engine::LineRenderer> Glow; // in the air about it
    // The transparent one shows the share of its _Color's alpha.
    std::shared_ptr<Engine::Material> TransparentTableLampMat, DefaultTableLampMat;
    double LampBottom = 0; // its height, in metres
    double Headroom = 0.3; // metres below it that a camera needs to look past it
    Engine::Vector4 OpaqueColor{0.8, 0.8, 0, 1}, TransColor{0.8, 0.8, 0, 0};

    void OnFrame() override;

private:
    bool IsInTheWay() const;
    Engine::Ref<TableMatch> mMatch;
    double mTransparency = 0; // 0..1
};

} // namespace Ordova
