// The room's picture as an eye sees it that looks at the table: every bright point becomes a disc.
#define PAINTS
#include "light.glsl"
uniform mat3 Face;
uniform float Spread; // radius of the disc, as the tangent of its angle
uniform int Points; // looked at

void main() {
    vec3 ray = normalize(Face * vec3(Screen, 1)), sum = vec3(0);
    vec3 side = normalize(cross(ray, abs(ray.y) < 0.9 ? vec3(0, 1, 0) : vec3(1, 0, 0))), up = cross(ray, side);
    for (int i = 0; i < Points; ++i) { // a spiral that fills the disc evenly
        float far = sqrt((float(i) + 0.5) / float(Points)) * Spread, angle = float(i) * 2.3999632;
        vec3 seen = textureLod(Room, ray + (side * cos(angle) + up * sin(angle)) * far, 0.0).rgb;
        sum += seen * seen * seen;
    }
    sum *= 16.0 / float(Points);
    Result = vec4(sqrt(sum * 1.02 / (1.0 + sum)) + (Noise(gl_FragCoord.xy) - 0.5) / 255.0, 1);
}
