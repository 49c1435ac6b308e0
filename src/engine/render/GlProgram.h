#pragma once
#include <string>
#include <unordered_map>

namespace Engine {

// A linked OpenGL ES 3 program. Needs a current context as long as it lives. Wrong source throws with the
// compiler's message.
class GlProgram {
public:
    // Both sources without "#version" and precision lines; defines are lines to put before both.
    GlProgram(const std::string &vertex, const std::string &fragment, const std::string &defines = "");
    ~GlProgram();
    GlProgram(const GlProgram &) = delete;

    void Use() const;
    int Uniform(const std::string &name) const; // its location; -1, which OpenGL ignores, when there is none
    unsigned Name() const { return mName; }

private:
    unsigned mName = 0;
    mutable std::unordered_map<std::string, int> mUniforms;
};

} // namespace Engine
