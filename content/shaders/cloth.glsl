// The bed of a table, and its cushions: dyed wool with a soft sheen at flat angles.
#include "light.glsl"
uniform vec4 _Color, _Sheen;

void main() {
    vec3 eye = ToEye(Place);
#ifdef CUSHION
    vec3 n = normalize(Normal);
    vec3 dye = _Color.rgb * (0.78 + 0.44 * texture(Grain, (Place.xz + n.xz * Place.y) * 9.0).g);
    float ground = OnRails(Place.xz), low = mix(0.45, 1.0, smoothstep(0.0, 0.045, Place.y));
    float lit = n.y > 0.9 ? ground * LampColor.w * 0.88 : LampOn(Place, n) * mix(ground, 1.0, 0.5);
    vec3 light = LampColor.rgb * lit + RoomLight(n) * low;
    // what the bed throws back
    light += _Color.rgb * LampColor.rgb * LampColor.w * ground * (0.5 - 0.5 * n.y) * 1.6 * low;
    float facing = clamp(dot(n, eye), 0.0, 1.0);
#else
    vec3 dye = _Color.rgb * (0.78 + 0.44 * texture(Grain, Place.xz * 9.0).g);
    vec2 ground = OnGround(Place.xz);
    vec3 light = LampColor.rgb * (ground.r * LampColor.w) + Above.rgb * ground.g;
    float facing = eye.y;
#endif
    float graze = Square(Square(1.0 - facing));
    Result = vec4(Tone(light * (dye + _Sheen.rgb * graze * (0.6 + dot(dye, vec3(0.96))))), 1);
}
