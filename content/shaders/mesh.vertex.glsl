#include "frame.glsl"
layout(location = 0) in vec3 aPlace;
layout(location = 1) in vec3 aNormal;
layout(location = 2) in vec2 aTexture;
layout(location = 3) in vec4 aColor;
layout(location = 4) in vec4 aSurface;
uniform mat4 Model;
uniform vec4 ObjectColor, ObjectPattern;
out vec3 Place;
centroid out vec3 Normal;
out vec2 Texture;
out vec4 Color, Surface;
flat out vec4 Pattern;

void main() {
    Texture = aTexture;
    Color = vec4(aColor.rgb * aColor.rgb, aColor.a) * ObjectColor;
    Surface = aSurface;
    Pattern = ObjectPattern;
    Place = (Model * vec4(aPlace, 1)).xyz;
    Normal = mat3(Model) * aNormal;
    gl_Position = ViewProjection * vec4(Place, 1);
}
