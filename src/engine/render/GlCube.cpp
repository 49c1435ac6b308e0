#include "engine/render/GlCube.h"
#include "engine/render/GlProgram.h"
#include <GLES3/gl3.h>
#include <glm/mat3x3.hpp>

namespace Engine {

GlCube::GlCube(int size, int levels) : mSize(size), mLevels(levels) {
    glGenTextures(1, &mName);
    Bind(15); // free for filling, as in GlTexture
    glTexStorage2D(GL_TEXTURE_CUBE_MAP, levels, GL_RGBA8, size, size);
    glTexParameteri(GL_TEXTURE_CUBE_MAP, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
}

GlCube::~GlCube() {
    glDeleteTextures(1, &mName);
}

void GlCube::Bind(int unit) const {
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_CUBE_MAP, mName);
}

void GlCube::Paint(const GlProgram &program, int level) const {
    static const glm::mat3 Faces[] = {
        {{0, 0, -1}, {0, -1, 0}, {1, 0, 0}}, {{0, 0, 1}, {0, -1, 0}, {-1, 0, 0}},
        {{1, 0, 0}, {0, 0, 1}, {0, 1, 0}},   {{1, 0, 0}, {0, 0, -1}, {0, -1, 0}},
        {{1, 0, 0}, {0, -1, 0}, {0, 0, 1}},  {{-1, 0, 0}, {0, -1, 0}, {0, 0, -1}}};
    unsigned framebuffer = 0;
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glViewport(0, 0, mSize >> level, mSize >> level);
    for (unsigned i = 0; i < 6; ++i) {
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_CUBE_MAP_POSITIVE_X + i,
                               mName, level);
        glUniformMatrix3fv(program.Uniform("Face"), 1, GL_FALSE, &Faces[i][0][0]);
        glDrawArrays(GL_TRIANGLES, 0, 3);
    }
    glDeleteFramebuffers(1, &framebuffer);
}

} // namespace Engine
