#include "foundation/BackgroundWork.h"
#include <condition_variable>
#include <mutex>
#include <thread>
#include <utility>

namespace Ordova {

struct BackgroundWork::Desk {
    std::mutex Lock;
    std::condition_variable Came;
    std::deque<Action> Works;   // not begun
    std::deque<Action> Waiting; // what to call after each work, also after the one under way
    std::deque<Action> Done;
    bool IsOver = false;
};

BackgroundWork::BackgroundWork() : mDesk(std::make_shared<Desk>()) {}
// Nothing that the game wants called may die on the other thread.
BackgroundWork::~BackgroundWork() {
    const std::lock_guard lock(mDesk->Lock);
    mDesk->IsOver = true;
    mDesk->Works.clear();
    mDesk->Waiting.clear();
    mDesk->Done.clear();
    mDesk->Came.notify_one();
}

void BackgroundWork::Add(Action work, Action done) {
    {
        const std::lock_guard lock(mDesk->Lock);
        mDesk->Works.push_back(std::move(work));
        mDesk->Waiting.push_back(std::move(done));
    }
    mDesk->Came.notify_one();
    if (!std::exchange(mRuns, true)) std::thread(Run, mDesk).detach();
}

std::deque<BackgroundWork::Action> BackgroundWork::Finish() {
    const std::lock_guard lock(mDesk->Lock);
    return std::exchange(mDesk->Done, {});
}

void BackgroundWork::Run(const std::shared_ptr<Desk> &desk) {
    std::unique_lock lock(desk->Lock);
    for (;;) {
        desk->Came.wait(lock, [&] { return desk->IsOver || !desk->Works.empty(); });
        if (desk->IsOver) return;
        Action work = std::move(desk->Works.front());
        desk->Works.pop_front();
        lock.unlock();
        try {
            work();
        } catch (...) { // the log belongs to the game's thread; `done` finds no result
        }
        work = nullptr; // what it holds may be large
        lock.lock();
        if (desk->IsOver) return;
        desk->Done.push_back(std::move(desk->Waiting.front()));
        desk->Waiting.pop_front();
    }
}

} // namespace Ordova
