#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// Lets the picture on a mesh glide along, without end. The mesh sits on the same object and has the shader
// "picture".
class TextureAnimator : public VantikBehaviour {
public:
    double SpeedX = 0, SpeedY = 0; // shares of the picture a second

    void OnFrame() override;
};

} // namespace UI
} // namespace Ordova
