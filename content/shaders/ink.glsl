// Lines and spots drawn on cloth, lit like it, never thinner than a pixel. Texture counts half widths: y across a
// line, both from the middle of a spot, which has a glow of 1.
#include "light.glsl"

void main() {
    bool spot = Surface.z > 0.5;
    vec2 at = spot ? Texture : vec2(0, Texture.y), right = dFdx(at), up = dFdy(at);
    float away = length(at);
    vec2 outwards = spot ? at / max(away, 1e-4) : vec2(0, 1);
    float pixel = max(length(vec2(dot(outwards, right), dot(outwards, up))), 1e-4), wide = max(1.0, pixel * 0.5);
    float cover = clamp((wide - away) / pixel + 0.5, 0.0, 1.0);
    float area = abs(right.x * up.y - right.y * up.x); // of a pixel
    float share = spot ? min(3.14 / max(area, 1e-4), 1.0) : max(1.0 / wide, 0.45);
    vec2 ground = OnGround(Place.xz);
    vec3 light = LampColor.rgb * LampColor.w * ground.r + Above.rgb * ground.g;
    Result = vec4(Tone(Color.rgb * light), cover * share * (spot ? 0.4 : 0.75));
}
