#include "match/RepositionMarker.h"
#include "engine/render/Renderable.h"
#include "match/BallInHand.h"

namespace Ordova {
using Engine::Vector4;

void RepositionMarker::OnAfterFrame() {
    static const Engine::ShaderProperty color("_Color");
    static const Vector4 free{1, 1, 1, 1}, blocked{1, 0.08, 0.05, 1};
    transform().SetPosition(Placing->MarkerPosition() * RenderScaleMultiplier);
    std::vector<Engine::Renderable *> pieces;
    Object().FindAll(pieces);
    for (Engine::Renderable *piece : pieces)
        piece->Material->Set(color, Placing->IsBlocked() ? blocked : free);
}
} // namespace Ordova
