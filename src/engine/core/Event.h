#pragma once
#include "engine/core/Ref.h"
#include <functional>
#include <utility>
#include <vector>

namespace Engine {
class Component;

// A notification with any number of handlers, called at once and in the order in which they were added.
// Handlers may add and remove handlers, destroy their owner, or destroy the event itself during a raise:
// one that was removed is not called any more, one that was added is first called at the next raise.
// A handler with an owner vanishes with it. Subscribe in OnCreate, or unsubscribe in OnDisable, else
// handlers double when an object is switched off and on.
template <class... A>
class Event {
public:
    using Handler = std::function<void(A...)>;

    Event() = default;
    Event(const Event &) = delete;
    Event &operator=(const Event &) = delete;
    ~Event() {
        if (mGone) *mGone = true;
    }

    // The answer names this handler for Remove.
    uint64_t Add(Ref<Component> owner, Handler handler) {
        return Insert({0, owner, true, std::move(handler)});
    }
    template <class C, class B>
        requires std::is_base_of_v<B, C>
    uint64_t Add(C *owner, void (B::*method)(A...)) {
        return Add(Ref<Component>(owner), [owner, method](A... a) { (owner->*method)(a...); });
    }
    // For plain objects, which must remove their handler before they die.
    uint64_t Add(Handler handler) { return Insert({0, nullptr, false, std::move(handler)}); }

    void Remove(uint64_t id) {
        Drop([id](const Subscription &s) { return s.Id == id; });
    }
    void Remove(const Component *owner) {
        Drop([owner](const Subscription &s) { return s.Owned && s.Owner.Get() == owner; });
    }
    void Clear() {
        Drop([](const Subscription &) { return true; });
    }
    bool HasHandlers() const {
        for (auto *list : {&mHandlers, &mAdded})
            for (auto &s : *list)
                if (!Dead(s)) return true;
        return false;
    }

    template <class... B>
    void operator()(B &&...a) {
        bool died = false;
        bool *outer = std::exchange(mGone, &died);
        struct Guard {
            Event &event;
            bool &died;
            bool *outer;
            ~Guard() {
                if (died) {
                    if (outer) *outer = true;
                    return;
                }
                event.mGone = outer;
                if (--event.mDepth > 0) return;
                std::erase_if(event.mHandlers, Dead);
                for (auto &s : event.mAdded)
                    if (!Dead(s)) event.mHandlers.push_back(std::move(s));
                event.mAdded.clear();
            }
        } guard{*this, died, outer};
        ++mDepth;
        for (size_t i = 0, n = mHandlers.size(); i < n && !died; ++i)
            if (!Dead(mHandlers[i])) mHandlers[i].Call(a...);
    }

private:
    struct Subscription {
        uint64_t Id;
        Ref<Component> Owner;
        bool Owned;
        Handler Call;
    };
    static bool Dead(const Subscription &s) { return !s.Id || (s.Owned && !s.Owner); }

    uint64_t Insert(Subscription s) {
        if (!mDepth) std::erase_if(mHandlers, Dead);
        s.Id = ++mLastId;
        (mDepth ? mAdded : mHandlers).push_back(std::move(s));
        return mLastId;
    }
    template <class P>
    void Drop(P matches) {
        for (auto *list : {&mHandlers, &mAdded})
            for (auto &s : *list)
                if (matches(s)) s.Id = 0;
        if (!mDepth) std::erase_if(mHandlers, Dead);
    }

    std::vector<Subscription> mHandlers, mAdded;
    uint64_t mLastId = 0;
    int mDepth = 0;
    bool *mGone = nullptr; // set when the event itself dies during a raise
};

} // namespace Engine
