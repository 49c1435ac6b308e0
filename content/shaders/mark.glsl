// White marks on the cloth with a dark halo, never thinner than a pixel, so that they read on every colour. Texture
// coordinates run from 0 to 1: along and across a line, or both ways over a ring.
#include "light.glsl"
uniform vec4 _Color, _TintColor;

float Near(float away, float half_, float pixel) {
    return smoothstep(half_ + pixel * 0.6, half_ - pixel * 0.6, away);
}

void main() {
    vec2 p = Texture * 2.0 - 1.0;
    float pixel = length(fwidth(p)) * 0.7, half_ = max(0.05, pixel * 0.8);
    float haloWidth = 0.25, glow = 0.0, away;
#if defined(RING)
    away = abs(length(p) - 0.75);
#elif defined(CHOICE) // a ring that glows, between four short bars
    float far = length(p);
    vec2 q = abs(p.x) > abs(p.y) ? abs(p) : abs(p.yx);
    half_ = max(0.035, pixel * 0.8);
    away = min(abs(far - 0.60), length(vec2(q.x - 0.82, max(q.y - 0.18, 0.0))));
    glow = exp(-Square((far - 0.60) * 4.5)) * 0.55;
    haloWidth = 0.08;
#elif defined(DOT)
    away = max(length(p) - 0.55, 0.0);
#elif defined(PLACING) // a ring, and four arrow heads that say: drag me
    float far = length(p);
    vec2 q = abs(p.x) > abs(p.y) ? abs(p) : abs(p.yx);
    away = min(abs(far - 0.52), max(max(q.x - 0.86 + q.y, 0.70 - q.x), 0.0));
    glow = exp(-Square((far - 0.52) * 5.0)) * 0.25;
#elif defined(HALF_DISC) // likewise, round towards low x
    vec2 q = vec2(p.x * 0.5 - 0.5, p.y);
    half_ = pixel = fwidth(p.y);
    away = min(1.0 - length(q), -q.x);
    glow = smoothstep(-pixel, 0.0, away) * 0.10;
    away = abs(away);
    haloWidth = 0.0;
#elif defined(AREA) // a light pane with a bright edge
    pixel = max(fwidth(p.x), fwidth(p.y));
    half_ = pixel;
    away = min((1.0 - abs(p.x)) * fwidth(p.y) / fwidth(p.x), 1.0 - abs(p.y));
    glow = 0.10;
    haloWidth = 0.0;
#else
#define LINE
    pixel = fwidth(p.y);
    half_ = max(0.16, pixel * 0.9);
    away = abs(p.y);
    float fade = 1.0 - smoothstep(0.6, 1.0, p.x * 0.5 + 0.5);
#endif
    float core = Near(away, half_, pixel);
    float halo = smoothstep(half_ + pixel * 2.0 + haloWidth, half_, away) * 0.38 * (1.0 - core), all = core + halo;
    vec4 color = Color * _Color * _TintColor;
#ifdef PULSES
    color.a = 0.45 + 0.8 * color.a; // never faint
#endif
#ifdef LINE
    color.a *= mix(1.0, fade, Pattern.x); // Pattern.x: 1 fades towards the end
#endif
    Result = vec4(color.rgb * (max(core, glow) / max(max(all, glow), 1e-4)), max(all, glow) * min(color.a, 1.0));
}
