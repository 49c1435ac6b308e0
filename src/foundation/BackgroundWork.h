#pragma once
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>

namespace Ordova {

// Does what would make a frame late, such as reading pictures, on a thread of its own: one piece after the
// other, in the order in which they came. What hasn't begun when this dies is dropped.
class BackgroundWork {
public:
    using Action = std::function<void()>;

    // `work` runs on that thread and may touch nothing of the scene. `done` comes also when it throws.
    void Add(Action work, Action done);
    // The `done` of all that is over by now. The game's thread asks once a frame, and calls them.
    std::deque<Action> Finish();

private:
    struct Piece {
        Action Work, Done;
    };
    void Run(std::stop_token end);

    std::mutex mLock;
    std::condition_variable_any mCame;
    std::deque<Piece> mWaiting;
    std::deque<Action> mDone;
    std::jthread mThread; // from the first piece on; last: it uses the others
};

} // namespace Ordova
