// A disc that fills the outline of a sphere. It lies inside the sphere, so that its depth is right against
// everything that doesn't cut through the sphere.
#include "frame.glsl"
layout(location = 0) in vec4 aMiddle;
layout(location = 1) in vec4 aTurned;
layout(location = 2) in vec4 aColor;
layout(location = 3) in vec4 aPattern;
out vec3 Place;
out vec2 Disc;
out vec4 Color;
flat out float Pixel;
flat out vec4 Middle, Turned, Pattern;
flat out ivec4 Neighbours;

void main() {
    Middle = aMiddle;
    Turned = aTurned;
    Color = aColor;
    Pattern = aPattern;
    float radius = aMiddle.w, far = 1.0;
    vec3 towards = Looking.xyz, middle = aMiddle.xyz;
    if (Eye.w > 0.5) {
        towards = aMiddle.xyz - Eye.xyz;
        far = length(towards);
        towards /= far;
        middle -= towards * radius * radius / far;
        radius *= sqrt(max(1.0 - Square(radius / far), 0.0));
        far = dot(middle - Eye.xyz, Looking.xyz);
    }
    Pixel = Looking.w * far / radius;
    vec3 side = normalize(cross(towards, abs(towards.y) < 0.9 ? vec3(0, 1, 0) : vec3(1, 0, 0)));
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.0 - 1.0;
    Disc = corner * (1.0 + Pixel);
    Place = middle + (side * Disc.x + cross(side, towards) * Disc.y) * radius;
    gl_Position = ViewProjection * vec4(Place, 1);

    Neighbours = ivec4(-1);
    vec4 reach = vec4(64.0 * Square(aMiddle.w));
    for (int i = 0; i < int(RoomMiddle.w); ++i) {
        vec3 d = Spheres[i].xyz - aMiddle.xyz;
        float q = dot(d, d);
        if (q < 1e-6 || q >= reach.w) continue;
        if (q < reach.x) {
            Neighbours = ivec4(i, Neighbours.xyz);
            reach = vec4(q, reach.xyz);
        } else if (q < reach.y) {
            Neighbours.yzw = ivec3(i, Neighbours.yz);
            reach.yzw = vec3(q, reach.yz);
        } else if (q < reach.z) {
            Neighbours.zw = ivec2(i, Neighbours.z);
            reach.zw = vec2(q, reach.z);
        } else {
            Neighbours.w = i;
            reach.w = q;
        }
    }
}
