#include "foundation/BackgroundWork.h"
#include <utility>

namespace Ordova {

void BackgroundWork::Add(Action work, Action done) {
    {
        const std::lock_guard lock(mLock);
        mWaiting.push_back({std::move(work), std::move(done)});
    }
    mCame.notify_one();
    if (!mThread.joinable()) mThread = std::jthread([this](std::stop_token end) { Run(end); });
}

std::deque<BackgroundWork::Action> BackgroundWork::Finish() {
    const std::lock_guard lock(mLock);
    return std::exchange(mDone, {});
}

void BackgroundWork::Run(std::stop_token end) {
    std::unique_lock lock(mLock);
    while (mCame.wait(lock, end, [this] { return !mWaiting.empty(); })) {
        if (end.stop_requested()) return;
        Piece piece = std::move(mWaiting.front());
        mWaiting.pop_front();
        lock.unlock();
        try {
            piece.Work();
        } catch (...) { // the log belongs to the game's thread; `done` finds no result
        }
        piece.Work = nullptr; // what it holds may be large
        lock.lock();
        mDone.push_back(std::move(piece.Done));
    }
}

} // namespace Ordova
