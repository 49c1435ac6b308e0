#include "engine/core/Component.h"
#include "engine/core/RunningRoutine.h"
#include "engine/core/World.h"

namespace Engine {
Component::~Component() = default;
World &Component::World() const {
    return mObject->World();
}

void Component::SetEnabled(bool enabled) {
    mEnabled = enabled;
    World().Settle({this});
}
void Component::Destroy() {
    World().mDoomedComponents.push_back(this);
}

RoutineHandle Component::Start(Routine routine, const char *name) {
    return World().Launch(this, std::move(routine), name, {});
}
RoutineHandle Component::StartKept(Routine routine, const char *name, std::shared_ptr<void> keep) {
    return World().Launch(this, std::move(routine), name, std::move(keep));
}
void Component::Stop(RoutineHandle handle) {
    World().StopIf([=](RunningRoutine &r) { return r.Id == handle.Id; });
}
void Component::Stop(const char *name) {
    World().StopIf([=, this](RunningRoutine &r) { return r.Owner == this && r.Name == name; });
}
void Component::StopAll() {
    World().StopIf([this](RunningRoutine &r) { return r.Owner == this; });
}
bool Component::IsRunning(const char *name) const {
    for (auto &r : World().mRoutines)
        if (!r->Dead && r->Owner == this && r->Name == name) return true;
    return false;
}
RoutineHandle Component::After(double seconds, std::function<void()> action, const char *name) {
    return Start(
        [seconds, action = std::move(action)]() -> Routine {
            co_await Seconds(seconds);
            action();
        },
        name);
}
RoutineHandle Component::Every(double first, double period, std::function<void()> action, const char *name) {
    return Start(
        [first, period, action = std::move(action)]() -> Routine {
            co_await Seconds(first);
            for (;;) {
                action();
                co_await Seconds(period);
            }
        },
        name);
}
} // namespace Engine
