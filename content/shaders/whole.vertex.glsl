// One triangle over the whole picture.
out vec2 Screen; // -1..1
void main() {
    Screen = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2) * 2.0 - 1.0;
    gl_Position = vec4(Screen, 1, 1);
}
