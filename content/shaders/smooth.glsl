// Smooths the steps along edges in a finished picture: finds which way an edge runs from the brightness about a
// pixel, and mixes along it.
out vec4 Result;
uniform sampler2D Finished;
uniform vec2 Texel;
const vec3 Eye = vec3(0.3, 0.59, 0.11); // what each colour adds to brightness

float Bright(ivec2 pixel) {
    return dot(texelFetch(Finished, pixel, 0).rgb, Eye);
}

void main() {
    ivec2 here = ivec2(gl_FragCoord.xy), last = textureSize(Finished, 0) - 1;
    ivec2 low = max(here - 1, ivec2(0)), high = min(here + 1, last);
    vec3 own = texelFetch(Finished, here, 0).rgb;
    float a = Bright(low), b = Bright(ivec2(high.x, low.y)), c = Bright(ivec2(low.x, high.y)), d = Bright(high);
    float least = min(min(a, b), min(c, d)), most = max(max(a, b), max(c, d));
    bool edge = most - least > max(0.06, most * 0.12);
    vec2 along = vec2(c + d - a - b, a + c - b - d);
    along = clamp(along / (min(abs(along.x), abs(along.y)) + 0.03), -6.0, 6.0) * Texel;
    vec3 sum = vec3(0);
    int samples = edge ? 4 : 0; // a loop of unknown length, since software drawing runs both sides of an "if"
    for (int i = 0; i < samples; ++i)
        sum += textureLod(Finished, gl_FragCoord.xy * Texel + along * (float(i) / 3.0 - 0.5), 0.0).rgb;
    Result = vec4(edge ? sum * 0.25 : own, 1);
}
