// Painted things: leather, brass, plastic, glowing glass, as each corner of the mesh says. FADING: as solid as the
// alpha of _Color.
#include "light.glsl"
#ifdef FADING
uniform vec4 _Color;
#endif

void main() {
    float roughness = Surface.x, metal = Surface.y, glow = Surface.z, open_ = Surface.w;
    vec3 n = normalize(Normal), eye = ToEye(Place);
    if (dot(n, eye) < 0.0) n = -n;
    vec3 ray = reflect(-eye, n);
    float below = step(Place.y, LampPlace.y - 0.02);
    vec3 shine = mix(vec3(0.04), Color.rgb, metal);
    shine += (1.0 - shine) * Fresnel(clamp(dot(n, eye), 0.0, 1.0));
    shine *= 1.0 - roughness * roughness * (1.0 - metal);
    vec3 light = Color.rgb * (1.0 - metal) * (LampColor.rgb * LampOn(Place, n) * below + RoomLight(n) * 0.8);
    light += shine * (LampMirrored(Place, ray, 0.02 + roughness * 0.5) * below +
                      RoomMirrored(Place, ray, 1.0 + roughness * 4.0));
    light *= open_;
    light += Color.rgb * LampColor.rgb * (glow * glow * 12.0) * exp(min(LampPlace.y - Place.y, 0.0) * 9.0);
    Result = vec4(Tone(light), 1);
#ifdef FADING
    Result.a = _Color.a;
#endif
}
