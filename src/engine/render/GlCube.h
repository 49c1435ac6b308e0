#pragma once

namespace Engine {
class GlProgram;

// A picture of everything about a point, painted by shaders. Needs a current context.
class GlCube {
public:
    GlCube(int size, int levels); // of each of its six sides, in pixels; each further level has half the size
    ~GlCube();
    GlCube(const GlCube &) = delete;

    // With a program that is in use, for a whole picture: it gets the uniform mat3 Face.
    void Paint(const GlProgram &program, int level = 0) const;
    int Levels() const { return mLevels; }
    void Bind(int unit) const;

private:
    unsigned mName = 0;
    int mSize, mLevels;
};

} // namespace Engine
