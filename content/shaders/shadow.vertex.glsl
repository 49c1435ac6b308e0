// In the plan of the ground, as large as what a ball or rod can shade.
#include "frame.glsl"
layout(location = 0) in vec4 aStart; // place and radius
layout(location = 1) in vec4 aEnd;   // the same place for a ball
layout(location = 2) in vec4 aStrength;
flat out vec4 Start, End;
flat out float Strength;
out vec2 Place;

void main() {
    Start = aStart;
    End = aEnd;
    Strength = aStrength.x;
    vec2 along = aEnd.xz - aStart.xz;
    float size = length(along), reach = size > 0.001 ? 0.22 : aStart.w * 8.0;
    along = size > 0.001 ? along / size : vec2(1, 0);
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    Place = mix(aStart.xz - along * reach, aEnd.xz + along * reach, corner.x) +
            vec2(-along.y, along.x) * reach * (corner.y * 2.0 - 1.0);
    gl_Position = vec4(Place / Ground.zw, 0, 1);
}
