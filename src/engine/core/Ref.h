#pragma once
#include <cstdint>
#include <type_traits>
#include <vector>

namespace Engine {

// Generations of everything that a Ref can point to: scene objects and components.
struct Slots {
    static inline std::vector<uint32_t> Generation{0};
    static inline std::vector<uint32_t> Free;
    static uint32_t Take();
    static void Release(uint32_t slot);
};
[[noreturn]] void ThrowEmptyRef(const char *type);

// A reference to a scene object or component that tests as empty once its target is destroyed.
// Costs as much as a pointer to copy; hold these, not pointers, in anything that outlives a call.
// Using an empty one throws.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T *target) : mTarget(target) {
        if (!target) return;
        mSlot = target->Slot();
        mGeneration = Slots::Generation[mSlot];
    }
    Ref(T &target) : Ref(&target) {}
    template <class U>
        requires std::is_convertible_v<U *, T *>
    Ref(Ref<U> other) : mTarget(other.Get()), mSlot(other.mSlot), mGeneration(other.mGeneration) {}

    T *Get() const { return mTarget && Slots::Generation[mSlot] == mGeneration ? mTarget : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T *operator->() const {
        if (T *target = Get()) return target;
        ThrowEmptyRef(__PRETTY_FUNCTION__);
    }
    T &operator*() const { return *operator->(); }
    bool operator==(const Ref &other) const { return Get() == other.Get(); }
    bool operator==(std::nullptr_t) const { return Get() == nullptr; }

private:
    template <class U>
    friend class Ref;
    T *mTarget = nullptr;
    uint32_t mSlot = 0, mGeneration = 0;
};

} // namespace Engine
