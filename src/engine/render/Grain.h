#pragma once
#include "engine/render/GlTexture.h"

namespace Engine {

// The noise that shaders make their surfaces from. Red: soft blotches; green: cloth fibres; blue: streaks
// along x, as in wood; alpha: white noise. Repeats without a seam.
std::unique_ptr<GlTexture> MakeGrain();

} // namespace Engine
