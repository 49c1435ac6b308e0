#pragma once

namespace Engine {
struct Touch;
class World;
} // namespace Engine

namespace Ordova {

// Fingers count their travel in sixtieths of a second, so that a drag turns cue and cameras by the same
// amount at every frame rate.
constexpr double DragFrame = 1 / 60.;

// The finger that aims or looks around: the first that didn't go down on the interface, also in the frame in
// which it lifts. None while gameplay input is closed.
const Engine::Touch *TableTouch(Engine::World &world);
const Engine::Touch *HeldTableTouch(Engine::World &world); // not when it lifts

// Tells careful aiming from a swipe that only wants to get somewhere.
class FingerPace {
public:
    double Quick = 0.8;      // screen widths a second from which a finger is quick
    double Smoothing = 0.05; // seconds over which its pace is averaged

    void Follow(Engine::World &world, const Engine::Touch *touch); // once a frame
    bool IsQuick() const { return mPace > Quick; }

private:
    double mPace = 0;
};

} // namespace Ordova
