#include "engine/render/GlTarget.h"
#include <GLES3/gl3.h>
#include <initializer_list>

namespace Engine {

void GlTarget::AddColor() {
    glGenFramebuffers(1, &mFramebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, mFramebuffer);
    if (mSamples > 1) {
        glGenRenderbuffers(1, &mColor);
        glBindRenderbuffer(GL_RENDERBUFFER, mColor);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, mSamples, GL_RGBA8, Width, Height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, mColor);
        return;
    }
    glGenTextures(1, &mColor);
    glBindTexture(GL_TEXTURE_2D, mColor);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, Width, Height);
    for (GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
        glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, mColor, 0);
}

GlTarget::GlTarget(int width, int height, int samples, DepthKind depth)
    : Width(width), Height(height), mSamples(samples), mOwnsDepth(depth == OwnDepth) {
    AddColor();
    if (!mOwnsDepth) return;
    glGenRenderbuffers(1, &mDepth);
    glBindRenderbuffer(GL_RENDERBUFFER, mDepth);
    glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples > 1 ? samples : 0, GL_DEPTH_COMPONENT24, width,
                                     height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, mDepth);
}

GlTarget::GlTarget(const GlTarget &shared)
    : Width(shared.Width), Height(shared.Height), mDepth(shared.mDepth), mSamples(shared.mSamples) {
    AddColor();
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, mDepth);
}

GlTarget::~GlTarget() {
    glDeleteFramebuffers(1, &mFramebuffer);
    mSamples > 1 ? glDeleteRenderbuffers(1, &mColor) : glDeleteTextures(1, &mColor);
    if (mOwnsDepth) glDeleteRenderbuffers(1, &mDepth);
}

void GlTarget::Begin() const {
    glBindFramebuffer(GL_FRAMEBUFFER, mFramebuffer);
    glViewport(0, 0, Width, Height);
}

void GlTarget::CopyTo(const GlTarget *other) const {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, mFramebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, other ? other->mFramebuffer : 0);
    glBlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

} // namespace Engine
