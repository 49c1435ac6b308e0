#include "engine/render/GlProgram.h"
#include <GLES3/gl3.h>
#include <stdexcept>

namespace Engine {

static constexpr const char *Head = "#version 300 es\nprecision highp float;\nprecision highp int;\n"
                                    "precision highp sampler2D;\nprecision highp samplerCube;\n"
                                    "precision highp sampler2DArray;\n";

template <class Get, class Log>
static void Check(unsigned object, GLenum question, Get get, Log log) {
    GLint good = 0;
    get(object, question, &good);
    if (good) return;
    char text[4000] = {};
    log(object, sizeof text, nullptr, text);
    throw std::runtime_error(text);
}

GlProgram::GlProgram(const std::string &vertex, const std::string &fragment, const std::string &defines)
    : mName(glCreateProgram()) {
    const std::string *sources[] = {&vertex, &fragment};
    const GLenum kinds[] = {GL_VERTEX_SHADER, GL_FRAGMENT_SHADER};
    for (int i = 0; i < 2; ++i) {
        const char *parts[] = {Head, defines.c_str(), sources[i]->c_str()};
        const GLuint shader = glCreateShader(kinds[i]);
        glShaderSource(shader, 3, parts, nullptr);
        glCompileShader(shader);
        Check(shader, GL_COMPILE_STATUS, glGetShaderiv, glGetShaderInfoLog);
        glAttachShader(mName, shader);
        glDeleteShader(shader);
    }
    glLinkProgram(mName);
    Check(mName, GL_LINK_STATUS, glGetProgramiv, glGetProgramInfoLog);
}

GlProgram::~GlProgram() {
    glDeleteProgram(mName);
}

void GlProgram::Use() const {
    glUseProgram(mName);
}

int GlProgram::Uniform(const std::string &name) const {
    auto [found, isNew] = mUniforms.try_emplace(name);
    if (isNew) found->second = glGetUniformLocation(mName, name.c_str());
    return found->second;
}

} // namespace Engine
