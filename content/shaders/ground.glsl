// Light on open ground: the lamp's (red) and the room's (green), as square roots.
#define PAINTS
#include "light.glsl"

void main() {
    vec3 place = vec3(Screen.x * Ground.z, 0, Screen.y * Ground.w);
    float lamp = sqrt(LampOn(place, vec3(0, 1, 0)) / LampColor.w);
    Result = vec4(lamp, 1, lamp, 1);
}
