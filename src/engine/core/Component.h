#pragma once
#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include <functional>
#include <memory>

namespace Engine {

// A piece of behaviour on a scene object. Override the hooks you need and keep them public: only those that
// a class overrides are called. An exception that leaves a hook or a routine is logged, makes a test fail,
// and stops nothing else.
//
// Life: fields set by SceneObject::Add, OnCreate (at the object's first activation), OnEnable, OnStart
// (before the first step or frame), steps and frames, OnDisable, OnDestroy.
class Component {
public:
    virtual ~Component();
    virtual void OnCreate() {}
    virtual void OnEnable() {} // became live: switched on, on an object active in its whole hierarchy
    virtual void OnStart() {}
    virtual void OnStep() {}       // each physics step, before the solver
    virtual void OnFrame() {}      // each frame, after the interface's pointer events
    virtual void OnAfterFrame() {} // after all frame hooks and resumed routines, in the order of AfterOrder
    virtual void OnDisable() {}
    virtual void OnDestroy() {} // the object and its other components can still be used
    static constexpr int AfterOrder = 0;

    SceneObject &Object() const { return *mObject; }
    Engine::World &World() const;
    bool Enabled() const { return mEnabled; }
    bool Live() const { return mLive; }
    void SetEnabled(bool enabled); // does not stop routines
    void Destroy();                // this component only, at the end of the frame

    // Routines die with this component, or when its object is deactivated. Nothing starts on an inactive
    // object. The name serves Stop and IsRunning.
    RoutineHandle Start(Routine routine, const char *name = "");
    template <class F>
        requires std::is_invocable_r_v<Routine, F &>
    RoutineHandle Start(F closure, const char *name = "") { // kept until the routine ends
        auto keep = std::make_shared<F>(std::move(closure));
        return StartKept((*keep)(), name, keep);
    }
    void Stop(RoutineHandle routine);
    void Stop(const char *name);
    void StopAll();
    bool IsRunning(const char *name) const;

    // Calls an action once, or again and again, after seconds of game time. Stop(name) cancels.
    RoutineHandle After(double seconds, std::function<void()> action, const char *name = "");
    RoutineHandle Every(double first, double period, std::function<void()> action, const char *name = "");

    uint32_t Slot() const { return mSlot; }

private:
    friend class SceneObject;
    friend class World;
    RoutineHandle StartKept(Routine routine, const char *name, std::shared_ptr<void> keep);

    SceneObject *mObject = nullptr;
    uint32_t mSlot = Slots::Take();
    bool mEnabled = true, mLive = false, mCreated = false, mStarted = false, mDying = false;
};

} // namespace Engine
