// A picture as it is, without light: screens, signs. Pattern.xy shifts it, round and round.
#include "light.glsl"
uniform sampler2D _MainTex;
uniform vec4 _Color;

void main() {
    vec4 shown = textureGrad(_MainTex, fract(Texture + Pattern.xy), dFdx(Texture), dFdy(Texture));
    Result = shown * vec4(pow(_Color.rgb, vec3(1.0 / 2.2)), _Color.a);
}
