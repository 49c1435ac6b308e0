#pragma once
#include "engine/ui/Picture.h"
#include <atomic>
#include <mutex>
#include <stop_token>
#include <thread>

namespace Engine {

Picture Turned(const Picture &picture, int degrees); // against the clock, by quarters

// A camera of this device, for as long as this lives: at first the first one that works. Its pictures stand
// upright. It does its waiting on a thread of its own.
class VideoInput {
public:
    VideoInput();
    enum class State { Opening, Playing, Nothing }; // Nothing: no camera, or it is gone
    State CurrentState() const { return mState; }
    bool HasSeveral() const { return mCount > 1; }
    void UseNext() { mIsNextWanted = true; }      // the first one again after the last
    bool LooksAway() const { return mLooksAway; } // from who holds the device; he expects a mirror otherwise
    PicturePtr Latest();                          // what came since it was last asked, if anything

private:
    class Device;
    void Run(std::stop_token stop);

    std::atomic<State> mState = State::Opening;
    std::atomic<size_t> mCount = 0;
    std::atomic<bool> mIsNextWanted = false, mLooksAway = false;
    std::mutex mMutex;
    PicturePtr mLatest;
    std::jthread mThread; // last: it uses the others
};

} // namespace Engine
