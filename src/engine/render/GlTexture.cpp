#include "engine/render/GlTexture.h"
#include <GLES3/gl3.h>
#include <bit>

namespace Engine {

constexpr int Scratch = 15; // the unit where textures are filled; nothing is drawn from it

struct Layout {
    GLenum Inner, Outer;
};
static constexpr Layout Layouts[] = {{GL_R8, GL_RED}, {GL_RGBA8, GL_RGBA}};

// Half the size, each pixel the mean of four.
static std::vector<uint8_t> Halve(const uint8_t *pixels, int width, int height, int channels) {
    const int halfWidth = std::max(width / 2, 1), halfHeight = std::max(height / 2, 1);
    std::vector<uint8_t> half(size_t(halfWidth) * halfHeight * channels);
    const size_t right = width > 1 ? channels : 0, down = height > 1 ? size_t(width) * channels : 0;
    uint8_t *out = half.data();
    for (int y = 0; y < halfHeight; ++y)
        for (int x = 0; x < halfWidth; ++x) {
            const uint8_t *in = pixels + (size_t(y) * 2 * width + x * 2) * channels;
            for (int i = 0; i < channels; ++i, ++in)
                *out++ = uint8_t((in[0] + in[right] + in[down] + in[right + down] + 2) / 4);
        }
    return half;
}

GlTexture::GlTexture(Format format, int width, int height, const void *pixels, Edge edge, bool mipmaps)
    : mFormat(format) {
    glGenTextures(1, &mName);
    Bind(Scratch);
    const int levels = mipmaps ? std::bit_width(unsigned(std::max(width, height))) : 1;
    glTexStorage2D(GL_TEXTURE_2D, levels, Layouts[format].Inner, width, height);
    if (pixels) Replace(0, 0, width, height, pixels);
    // Made here, since software OpenGL first compiles a program for it.
    std::vector<uint8_t> smaller;
    for (int level = 1; level < levels; ++level) {
        smaller = Halve(level == 1 ? static_cast<const uint8_t *>(pixels) : smaller.data(), width, height,
                        format == Color ? 4 : 1);
        width = std::max(width / 2, 1);
        height = std::max(height / 2, 1);
        glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, width, height, Layouts[format].Outer, GL_UNSIGNED_BYTE,
                        smaller.data());
    }
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, mipmaps ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    for (GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, side, edge == Repeat ? GL_REPEAT : GL_CLAMP_TO_EDGE);
}

GlTexture::~GlTexture() {
    glDeleteTextures(1, &mName);
}

void GlTexture::Replace(int x, int y, int width, int height, const void *pixels) {
    Bind(Scratch);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, width, height, Layouts[mFormat].Outer, GL_UNSIGNED_BYTE, pixels);
}

void GlTexture::CopyFromTarget(int width, int height) {
    Bind(Scratch);
    glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, width, height);
}

void GlTexture::Bind(int unit) const {
    glActiveTexture(GL_TEXTURE0 + unit);
    glBindTexture(GL_TEXTURE_2D, mName);
}

GlTexture &GlPictures::Find(const PicturePtr &picture) {
    Entry &entry = mEntries[picture.get()];
    if (entry.Source.lock() != picture) // another one stood at this address before
        entry = {picture,
                 std::make_unique<GlTexture>(GlTexture::Color, picture->Width, picture->Height,
                                             picture->Pixels.empty() ? nullptr : picture->Pixels.data(),
                                             GlTexture::Clamp, !picture->Pixels.empty())};
    return *entry.Texture;
}

void GlPictures::DropUnused() {
    std::erase_if(mEntries, [](auto &entry) { return entry.second.Source.expired(); });
}

} // namespace Engine
