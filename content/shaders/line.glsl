// A band with soft edges, lit by itself.
#include "light.glsl"

void main() {
    float across = abs(Texture.y * 2.0 - 1.0), soft = max(fwidth(Texture.y) * 2.0, 1e-3);
    Result = vec4(min(Color.rgb, 1.0), min(Color.a, 1.0) * clamp((1.0 - across) / soft, 0.0, 1.0));
}
