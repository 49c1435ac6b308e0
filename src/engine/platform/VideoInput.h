#pragma once
#include "engine/ui/Picture.h"
#include <atomic>
#include <mutex>
#include <stop_token>
#include <thread>

namespace Engine {

// The first camera of this device that works, for as long as this lives. It does its waiting on a thread of
// its own.
class VideoInput {
public:
    VideoInput();
    enum class State { Opening, Playing, Nothing }; // Nothing: no camera, or it is gone
    State CurrentState() const { return mState; }
    PicturePtr Latest(); // what came since it was last asked, if anything

private:
    class Device;
    void Run(std::stop_token stop);

    std::atomic<State> mState = State::Opening;
    std::mutex mMutex;
    PicturePtr mLatest;
    std::jthread mThread; // last: it uses the others
};

} // namespace Engine
