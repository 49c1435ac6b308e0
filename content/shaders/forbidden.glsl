// "Not allowed": a red ring with a bar, always facing the viewer.
#define SPHERE
#include "light.glsl"

void main() {
    float far = length(Disc), bar = abs(Disc.x + Disc.y) * 0.7071;
    float away = min(abs(far - 0.80), far < 0.80 ? bar : 1.0);
    float core = smoothstep(0.13 + Pixel, 0.13 - Pixel, away), halo = smoothstep(0.13 + 3.0 * Pixel, 0.13, away) * 0.5;
    Result = vec4(vec3(0.90, 0.10, 0.07) * core, max(core, halo) * clamp((1.0 - far) / Pixel + 0.5, 0.0, 1.0));
}
