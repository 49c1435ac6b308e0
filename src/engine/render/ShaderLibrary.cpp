#include "engine/render/ShaderLibrary.h"
#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include <GLES3/gl3.h>
#include <charconv>
#include <set>
#include <sstream>
#include <stdexcept>

namespace Engine {

// The files of a program, which the driver's messages know by number.
class ShaderFiles {
public:
    // A file with its #include lines replaced, each file once.
    std::string Read(const std::string &file) {
        std::set<std::string> seen;
        return Read(file, seen);
    }
    // "102:7: ..." becomes "ball.glsl:7: ...".
    std::string Name(const std::string &messages) const {
        std::istringstream lines(messages);
        std::string named;
        for (std::string line; std::getline(lines, line);) {
            size_t number = 0;
            const char *end = std::from_chars(line.data(), line.data() + line.size(), number).ptr;
            if (number >= First && number - First < mFiles.size() && *end == ':')
                line = mFiles[number - First] + end;
            named += line + "\n";
        }
        return named;
    }

private:
    static constexpr size_t First = 100; // smaller numbers are what comes before the files

    std::string Read(const std::string &file, std::set<std::string> &seen) {
        if (!seen.insert(file).second) return "";
        const auto text = ReadContent("shaders/" + file);
        if (!text) throw std::runtime_error("no file " + file);
        const std::string number = std::to_string(First + mFiles.size());
        mFiles.push_back(file);
        std::istringstream lines(*text);
        std::string whole = "#line 1 " + number + "\n";
        int count = 1;
        for (std::string line; std::getline(lines, line);) {
            ++count;
            if (line.starts_with("#include \""))
                whole += Read(line.substr(10, line.rfind('"') - 10), seen) + "#line " +
                         std::to_string(count) + " " + number + "\n";
            else
                whole += line + "\n";
        }
        return whole;
    }
    std::vector<std::string> mFiles;
};

static std::vector<Shader::Parameter> FindParameters(const GlProgram &program) {
    std::vector<Shader::Parameter> found;
    GLint count = 0;
    glGetProgramiv(program.Name(), GL_ACTIVE_UNIFORMS, &count);
    for (GLint i = 0; i < count; ++i) {
        char name[100];
        GLint size = 0;
        GLenum type = 0;
        glGetActiveUniform(program.Name(), GLuint(i), sizeof name, nullptr, &size, &type, name);
        if (name[0] == '_') found.push_back({name, program.Uniform(name), type == GL_SAMPLER_2D});
    }
    return found;
}

static std::unique_ptr<Shader> Load(const std::string &fragment, const std::string &vertex,
                                    const std::string &defines) {
    ShaderFiles files;
    try {
        const std::string first = files.Read(vertex), second = files.Read(fragment);
        auto shader = std::make_unique<Shader>(first, second, defines);
        const GlProgram &program = shader->Program;
        const GLuint block = glGetUniformBlockIndex(program.Name(), "Frame");
        if (block != GL_INVALID_INDEX) glUniformBlockBinding(program.Name(), block, 0);
        program.Use();
        int unit = 0;
        for (const char *texture : {"GroundLight", "Grain", "Room"})
            glUniform1i(program.Uniform(texture), unit++);
        shader->Parameters = FindParameters(program);
        return shader;
    } catch (const std::exception &error) {
        Log(LogKind::Error, "Shader " + fragment + ": " + files.Name(error.what()));
        return std::make_unique<Shader>("void main() { gl_Position = vec4(2, 2, 2, 1); }",
                                        "out vec4 Result; void main() { Result = vec4(0); }", "");
    }
}

const Shader &ShaderLibrary::Find(const std::string &fragment, const char *vertex,
                                  const std::string &defines) {
    auto &shader = mShaders[fragment + " " + vertex + std::to_string(Quality) + defines];
    if (!shader)
        shader = Load(fragment + ".glsl", std::string(vertex) + ".vertex.glsl",
                      "#define QUALITY " + std::to_string(Quality) + "\n" + defines);
    return *shader;
}

const GlProgram &ShaderLibrary::Use(const Material &material, const char *vertex, GlPictures &pictures) {
    static const auto white = std::make_shared<const Picture>(Picture{1, 1, {255, 255, 255, 255}});
    const Shader &shader = Find(material.Shader, vertex, material.Defines);
    shader.Program.Use();
    int unit = FirstFreeUnit;
    for (const auto &parameter : shader.Parameters) {
        if (parameter.IsTexture) {
            const PicturePtr picture = material.Texture(parameter.Property);
            pictures.Find(picture ? picture : white).Bind(unit);
            glUniform1i(parameter.Place, unit++);
        } else {
            const glm::vec4 vector = material.Vector(parameter.Property);
            glUniform4fv(parameter.Place, 1, &vector[0]);
        }
    }
    return shader.Program;
}

} // namespace Engine
