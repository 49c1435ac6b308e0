#pragma once

namespace Engine {

// Whether anybody sees the window. Not every system tells: Wayland only holds back the pictures of a window
// that is covered or on another workspace, each for up to a second, and whoever waits for them. So after a
// while the window waits no more, and from time to time tries whether it is seen again.
//
// The window tells what it lives through; times are in seconds, of any clock.
class Visibility {
public:
    void Waited(double seconds, double now); // for the display to take a picture
    void LookedAt() { mHeldBack = 0; }       // the player turned to the window
    bool IsSeen() const;
    bool Waits(double now) const { return IsSeen() || now >= mNextTry; } // with the next picture

private:
    double mHeldBack = 0; // by the last pictures together
    double mNextTry = 0;
};

} // namespace Engine
