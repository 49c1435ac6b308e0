// Light in the air, brightest in the middle. Added to what is behind.
#include "light.glsl"

void main() {
    vec2 p = abs(Texture * 2.0 - 1.0);
    float near = 1.0;
    if (Pattern.x > 0.0) { // of a tube: an eye inside sees none
        p.x = max(p.x - 1.0 + Pattern.x, 0.0) / Pattern.x;
        near = smoothstep(0.8, 2.6, distance(Eye.xyz, Place));
    }
    float k = max(1.0 - length(p), 0.0);
    Result = vec4(Color.rgb * (Color.a * k * k * k * near) + (Noise(gl_FragCoord.xy) - 0.5) / 255.0, 1);
}
