// Interface: one instance is a rectangle in pixels, y down. See DrawList::Record.
layout(location = 0) in vec4 place; // middle, half size
layout(location = 1) in vec2 turn;  // cosine, sine
layout(location = 2) in vec4 source;
layout(location = 3) in vec4 top;
layout(location = 4) in vec4 bottom;
layout(location = 5) in vec4 edge;
layout(location = 6) in vec4 shape; // radius, width of the edge, softness, kind
layout(location = 7) in vec4 clip;
layout(location = 8) in vec4 fade;
uniform vec2 screen;
out vec2 at, pixel, textureAt;
flat out vec2 halfSize;
flat out vec4 topColor, bottomColor, edgeColor, shapeOf, clipOf, fadeOf;

void main() {
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    at = (corner * 2.0 - 1.0) * place.zw;
    pixel = place.xy + vec2(turn.x * at.x - turn.y * at.y, turn.y * at.x + turn.x * at.y);
    textureAt = mix(source.xy, source.zw, corner);
    halfSize = place.zw;
    topColor = top;
    bottomColor = bottom;
    edgeColor = edge;
    shapeOf = shape;
    clipOf = clip;
    fadeOf = fade;
    gl_Position = vec4(pixel / screen * vec2(2, -2) + vec2(-1, 1), 0, 1);
}
