#pragma once
#include "engine/ui/Picture.h"
#include <unordered_map>

namespace Engine {

// A texture of the graphics memory. Needs a current context as long as it lives.
class GlTexture {
public:
    enum Format { Coverage, Color }; // 1 byte a pixel, or RGBA with 4
    enum Edge { Clamp, Repeat };

    // Pixels may come later, unless there are mipmaps: nullptr.
    GlTexture(Format format, int width, int height, const void *pixels, Edge edge = Clamp,
              bool mipmaps = false);
    ~GlTexture();
    GlTexture(const GlTexture &) = delete;

    void CopyFromTarget(int width, int height); // the one that is drawn to; not with mipmaps
    void Replace(int x, int y, int width, int height, const void *pixels); // not with mipmaps
    void Bind(int unit) const;
    unsigned Name() const { return mName; }

private:
    unsigned mName = 0;
    Format mFormat;
};

// Pictures in the graphics memory, as the scene and the interface show them. A picture goes up when it is
// first asked for, and its copy goes when nobody else holds the picture any more.
class GlPictures {
public:
    GlTexture &Find(const PicturePtr &picture);
    void DropUnused(); // once a frame

private:
    struct Entry {
        std::weak_ptr<const Picture> Source;
        std::unique_ptr<GlTexture> Texture;
    };
    std::unordered_map<const Picture *, Entry> mEntries;
};

} // namespace Engine
