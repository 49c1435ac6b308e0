#pragma once
#include "engine/render/GlProgram.h"
#include "engine/render/GlTexture.h"
#include "engine/render/Material.h"
#include <map>
#include <memory>

namespace Engine {

// A program, and the parameters that a material may set.
struct Shader {
    struct Parameter {
        ShaderProperty Property;
        int Place;
        bool IsTexture;
    };
    GlProgram Program;
    std::vector<Parameter> Parameters;

    Shader(const std::string &vertex, const std::string &fragment, const std::string &defines)
        : Program(vertex, fragment, defines) {}
};

// Programs made from the files in content/shaders, each compiled when it is first asked for.
class ShaderLibrary {
public:
    int Quality = 1; // QUALITY in the shaders

    // <fragment>.glsl with <vertex>.vertex.glsl. Textures of the scene are bound to units 0 to 2:
    // GroundLight, Grain, Room. Broken shaders are logged and draw nothing.
    const Shader &Find(const std::string &fragment, const char *vertex, const std::string &defines = "");
    static constexpr int FirstFreeUnit = 3;

    // The program of a material, in use and with the material's parameters.
    const GlProgram &Use(const Material &material, const char *vertex, GlPictures &pictures);

private:
    std::map<std::string, std::unique_ptr<Shader>> mShaders;
};

} // namespace Engine
