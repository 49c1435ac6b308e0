#pragma once
#include "engine/render/Material.h"
#include "foundation/VantikBehaviour.h"

namespace Ordova::inline UI {

// Lets the picture on the surface of what its object shows glide along.
class TextureAnimator : public VantikBehaviour {
public:
    double SpeedX = 0, SpeedY = 0; // shares of the picture a second
    Engine::ShaderProperty Offset{"_MainTexOffset"};

    void OnFrame() override;

private:
    Engine::Vector2 mOffset{0};
};

} // namespace Ordova::inline UI
