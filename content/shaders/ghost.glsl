// A ball that isn't there: a bright rim and little else.
#define SPHERE
#include "light.glsl"
uniform vec4 _Color;

void main() {
    vec3 place, normal;
    float cover = Meet(place, normal), rim = 1.0 - clamp(dot(normal, ToEye(place)), 0.0, 1.0);
    vec4 color = Color * _Color;
    Result = vec4(color.rgb, cover * min(color.a * (0.25 + 1.9 * rim * rim * rim), 1.0));
}
