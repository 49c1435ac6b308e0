#pragma once
#include <deque>
#include <functional>
#include <memory>

namespace Ordova {

// Does what would make a frame late, such as reading pictures, on a thread of its own: one piece after the
// other, in the order in which they came. It dies without waiting: what hasn't begun is dropped, and the
// piece under way ends alone.
class BackgroundWork {
public:
    using Action = std::function<void()>;

    BackgroundWork();
    ~BackgroundWork();
    BackgroundWork(const BackgroundWork &) = delete;
    // `work` runs on that thread, touches nothing of the scene, and owns all that it uses. `done` comes also
    // when it throws.
    void Add(Action work, Action done);
    // The `done` of all that is over by now. The game's thread asks once a frame, and calls them.
    std::deque<Action> Finish();

private:
    struct Desk; // shared with the thread
    static void Run(const std::shared_ptr<Desk> &desk);

    const std::shared_ptr<Desk> mDesk;
    bool mRuns = false; // from the first piece on
};

} // namespace Ordova
