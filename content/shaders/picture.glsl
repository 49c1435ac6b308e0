// A picture as it is, without light: screens, signs. Pattern.xy shifts it.
#include "light.glsl"
uniform sampler2D _MainTex;
uniform vec4 _Color;

void main() {
    Result = texture(_MainTex, Texture + Pattern.xy) * vec4(pow(_Color.rgb, vec3(1.0 / 2.2)), _Color.a);
}
