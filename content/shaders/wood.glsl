// Rails and legs: growth rings, streaks and fine grain between two browns, under a lacquer that mirrors the lamp.
// Long and short rails meet at a mitre; DIAMONDS or DOTS of pearl lie in them.
#include "light.glsl"
uniform vec4 _Dark, _Light;
uniform vec4 _Rail; // from the cushion's nose to the wood; the wood's width

vec3 Wood(vec2 p, out float streak) {
    streak = texture(Grain, p * vec2(0.35, 4.0)).b;
    float fine = texture(Grain, p * vec2(1.0, 13.0) + 0.17).b;
    float wave = textureLod(Grain, p * vec2(0.16, 0.9), 3.5).r;
    float ring = fract(p.y * 28.0 + wave * 9.0);
    ring = smoothstep(0.0, 0.7, ring) * smoothstep(1.0, 0.7, ring);
#if QUALITY > 0
    float blotch = texture(Grain, p * vec2(0.5, 2.2) + 0.4).r;
#else
    float blotch = wave;
#endif
    float k = 0.25 * ring + 0.40 * streak + 0.22 * blotch + 0.18 * fine;
    return mix(_Dark.rgb, _Light.rgb, clamp(k * 1.12 - 0.06, 0.0, 1.0)) * (1.0 - 0.38 * smoothstep(0.66, 0.9, fine));
}

void main() {
    vec3 n = normalize(Normal), eye = ToEye(Place), ray = reflect(-eye, n);
    float streak, top = step(0.7, n.y), low = smoothstep(-0.75, 0.0, Place.y);
    vec2 inner = Ground.xy + _Rail.x, past = abs(Place.xz) - inner;
    bool shortRail = past.x > past.y;
    vec2 along = shortRail ? Place.zx : Place.xz; // and across
    along = vec2(along.x + (along.y > 0.0 ? 1.3 : 0.0) + (shortRail ? 3.7 : 0.0), abs(along.y) - Place.y);
#ifdef DIAMONDS
    if (!shortRail && Place.x > 0.0) along += vec2(0.8, 0.31); // side pockets part the long rails
#endif
    vec3 color = Wood(along, streak);
    float pixel = max(length(fwidth(Place.xz)) * 0.7, 1e-5);
    color *= 1.0 - 0.6 * top * smoothstep(0.0009 + pixel, 0.0009 - pixel * 0.5, abs(past.x - past.y) * 0.7) * min(1.0, 0.0012 / pixel);
#if defined(DIAMONDS) || defined(DOTS)
    float part = Ground.x * 0.25, place = shortRail ? Place.z : Place.x, number = floor(place / part + 0.5);
    vec2 d = vec2(place - number * part, (shortRail ? past.x : past.y) - _Rail.y * 0.46);
#ifdef DIAMONDS
    bool sight = abs(number) < (shortRail ? 2.0 : 4.0) && (shortRail || number != 0.0);
    float away = (abs(d.x) / 0.0065 + abs(d.y) / 0.0125 - 1.0) * 0.0058;
#else
    bool sight = abs(number) < (shortRail ? 2.0 : 4.0);
    float away = length(d) - 0.0058;
#endif
    if (sight && top > 0.5) {
        color = mix(color, vec3(0.02, 0.012, 0.008), smoothstep(pixel * 0.7, -pixel * 0.7, away - 0.0012));
        color = mix(color, vec3(0.80, 0.78, 0.72), smoothstep(pixel * 0.7, -pixel * 0.7, away));
    }
#endif
    vec2 ground = OnGround(Place.xz);
    float shade = top > 0.5 ? ground.r : n.y > 0.2 || Place.y > 0.0 ? 1.0 : 0.5 * smoothstep(-0.25, 0.05, Place.y);
    float lamp = top > 0.5 ? ground.r * LampColor.w : LampOn(Place, n) * shade;
    vec3 light = LampColor.rgb * lamp + RoomLight(n) * mix(0.35, 1.0, low);
    vec3 mirrored = min(LampMirrored(Place, ray, 0.10 + 0.08 * streak) * min(shade * 1.2, 1.0) * 0.4, vec3(2.6)) *
                        (0.7 + 0.6 * streak) +
                    RoomMirrored(Place, ray, 3.0) * low;
    float shine = 0.04 + 0.96 * Fresnel(clamp(dot(n, eye), 0.0, 1.0));
    Result = vec4(Tone(color * light + mirrored * shine), 1);
}
