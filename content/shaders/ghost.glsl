// A ball that isn't there: a bright rim, its dots, and little else.
#define SPHERE
#include "light.glsl"
uniform vec4 _Color;

void main() {
    vec3 place, normal;
    float cover = Meet(place, normal), rim = 1.0 - clamp(dot(normal, ToEye(place)), 0.0, 1.0);
    vec4 color = Color * _Color;
    float dots = Dotted(normal);
    Result = vec4(mix(color.rgb, DotColor, dots),
                  cover * min(color.a * (0.25 + 1.9 * rim * rim * rim + 1.5 * dots), 1.0));
}
