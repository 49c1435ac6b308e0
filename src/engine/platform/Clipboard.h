#pragma once
#include <string>

namespace Engine {
class World;

// What the player copied, here or in another program: World().Get<Clipboard>(). Where there is no window the
// game keeps it for itself.
class Clipboard {
public:
    explicit Clipboard(World &world);
    ~Clipboard();
    Clipboard(const Clipboard &) = delete;

    std::string Text() const;
    void SetText(const std::string &text);

private:
    World &mWorld;
    std::string mOwn;
};

} // namespace Engine
