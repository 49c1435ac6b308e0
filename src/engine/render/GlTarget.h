#pragma once

namespace Engine {

// A framebuffer of its own: one colour texture, and depth if wanted. Needs a current context.
class GlTarget {
public:
    enum DepthKind { NoDepth, OwnDepth };
    GlTarget(int width, int height, int samples, DepthKind depth);
    explicit GlTarget(const GlTarget &shared); // another picture with the same depth, which must live on
    ~GlTarget();
    GlTarget &operator=(const GlTarget &) = delete;

    const int Width, Height;
    void Begin() const;                       // draw here from now on, over all of it
    void CopyTo(const GlTarget *other) const; // nullptr: the window. Joins samples only in a target of ours
    unsigned Texture() const { return mColor; }

private:
    void AddColor();
    unsigned mFramebuffer = 0, mColor = 0, mDepth = 0;
    int mSamples = 1;
    bool mOwnsDepth = false;
};

} // namespace Engine
