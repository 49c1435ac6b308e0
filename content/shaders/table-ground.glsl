// The same between the cushions of a table, whose noses shade the cloth below them. Openings: centres (x, z) and
// radii of a corner pocket and a side pocket.
#define PAINTS
#include "light.glsl"
uniform vec4 _Corner, _Side;

void main() {
    vec2 place = Screen * Ground.zw, inside = Ground.xy - abs(place), w = max(inside, 0.0);
    vec2 wall = 0.5 + 0.5 * w * inversesqrt(w * w + 0.0016); // 40 mm high
    float open_ = wall.x * wall.y;
    vec2 nose = smoothstep(vec2(-0.012), vec2(0.006), inside);
    float lamp = nose.x * nose.y * 0.85 + 0.15;
    float above = smoothstep(-0.010, -0.016, min(inside.x, inside.y)); // on cushions and rails
    float hole = min(length(abs(place) - _Corner.xy) - _Corner.z, length(abs(place) - _Side.xy) - _Side.z);
    if (_Corner.z > 0.0) {
        float mouth = smoothstep(0.065, 0.035, hole);
        above *= smoothstep(0.012, 0.022, hole);
        open_ = mix(open_, 0.72, mouth);
        lamp = mix(lamp, 0.85, mouth) * (0.55 + 0.45 * smoothstep(0.0, 0.018, hole));
    }
    lamp = mix(lamp, 1.0, above);
    open_ = mix(open_, 1.0, above);
    float blotch = 0.94 + 0.12 * texture(Grain, place * 0.6).r;
    lamp *= blotch * LampOn(vec3(place.x, 0, place.y), vec3(0, 1, 0)) / LampColor.w;
    Result = vec4(sqrt(vec2(lamp, open_)) + (Noise(gl_FragCoord.xy) - 0.5) / 255.0, 1, 1);
}
