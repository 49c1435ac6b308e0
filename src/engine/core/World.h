#pragma once
#include "engine/core/SceneObject.h"
#include <unordered_map>

namespace Engine {

// The tree of scene objects and its clock. One thread. Tests make a World and call Frame by hand, thousands
// of times a second; the application calls it once a picture.
//
// The order inside Frame is fixed: input sampled; physics steps of constant length, each with OnStep, the
// solver (which raises contacts and triggers), routines that wait for a step; pointer events of the
// interface; OnFrame; routines that wait for frames, seconds or conditions; OnAfterFrame; drawing; routines
// that wait for the end of the frame; destruction and scene loads.
class World {
public:
    static constexpr double StepLength = 0.001; // seconds
    // Seconds of steps after a long pause; the rest is dropped. Before somebody's eyes things go on where
    // they were, and don't leap; what nobody sees keeps up with the clock.
    static constexpr double MostCatchUp = 0.1, MostUnseen = 2;

    double TimeScale = 1; // 0 pauses game time and physics, not real time

    // What the engine's parts do in a frame. Each is set by the part that it belongs to, and taken back when
    // that dies.
    std::function<void()> SampleInput, Solve, RaisePointerEvents, Draw, LoadScenes;
    // Told of every exception that left a hook or a routine. Without one they are logged.
    std::function<void(const char *where, std::exception_ptr)> OnError;
    // For parts of the engine that call the game: an exception ends this call alone.
    template <class F>
    void Guard(const char *where, const F &call) {
        ++mCalling;
        try {
            call();
        } catch (...) {
            Report(where, std::current_exception());
        }
        --mCalling;
    }

    World();
    ~World();
    World(const World &) = delete;

    SceneObject &Root() { return *mRoot; }
    void Frame(double realSeconds, bool isSeen = true);
    void Flush(); // carries out pending destruction now; does nothing inside a hook, handler or routine
    void
    Clear(); // destroys all but the root, now. Whoever owns parts that a scene uses does so before they die

    double FrameTime() const { return mFrameTime; } // seconds of game time in this frame
    double RealFrameTime() const { return mRealFrameTime; }
    double Time() const { return mTime; }
    double RealTime() const { return mRealTime; }
    uint64_t FrameNumber() const { return mFrame; }
    uint64_t StepNumber() const { return mStep; }
    double StepOffset() const { return mStepOffset; } // seconds of this frame that came before this step
    double Unstepped() const { return mStepDebt; }    // seconds, under one step, that come after its last
    size_t RoutineCount() const { return mRoutines.size(); }

    template <class T>
    T *FindComponent() const { // the first in the tree, inactive ones too
        return mRoot->FindBelow<T>();
    }

    // Parts of the engine that components ask for by type: World().Get<Input>(). Whoever provides one
    // withdraws it before it dies.
    template <class T>
    void Provide(T &service) {
        mServices[Key<T>()] = &service;
    }
    template <class T>
    void Withdraw(T &service) {
        if (Try<T>() == &service) mServices.erase(Key<T>());
    }
    template <class T>
    T *Try() const {
        auto found = mServices.find(Key<T>());
        return found == mServices.end() ? nullptr : static_cast<T *>(found->second);
    }
    template <class T>
    T &Get() const {
        if (T *service = Try<T>()) return *service;
        ThrowEmptyRef(__PRETTY_FUNCTION__);
    }

private:
    friend class SceneObject;
    friend class Component;
    friend struct RoutinePromise;
    struct Hooked {
        Component *Owner;
        int Order;
    };
    template <class T>
    static const void *Key() {
        static const char key = 0;
        return &key;
    }

    void Report(const char *where, std::exception_ptr error);
    void Run(const std::function<void()> &part, const char *name);
    void Settle(const std::vector<Component *> &components);
    void Call(Component *component, void (Component::*hook)(), const char *where);
    void CallStarts();
    void CallHooks(Hook hook, void (Component::*method)(), const char *where);

    RoutineHandle Launch(Component *owner, Routine routine, const char *name, std::shared_ptr<void> keep);
    void Resume(RunningRoutine &routine);
    void ResumeDue(Wait::WaitKind phase);
    bool IsDue(RunningRoutine &routine, Wait::WaitKind phase);
    bool Test(RunningRoutine &routine);
    void Kill(RunningRoutine &routine);
    void StopIf(const std::function<bool(RunningRoutine &)> &matches);
    void StopRoutinesOfDying();
    void Bury(const std::vector<Component *> &dying);
    void Sweep();

    SceneObject *mRoot;
    std::vector<Hooked> mHooked[HookCount], mFresh[HookCount];
    std::vector<Component *> mToStart, mDoomedComponents;
    std::vector<SceneObject *> mDoomed;
    std::vector<std::unique_ptr<RunningRoutine>> mRoutines;
    std::unordered_map<const void *, void *> mServices;
    uint64_t mLastRoutine = 0, mPhase = 0, mFrame = 0, mStep = 0;
    double mFrameTime = 0, mRealFrameTime = 0, mTime = 0, mRealTime = 0, mStepDebt = 0, mStepOffset = 0;
    int mResuming = 0, mCalling = 0, mLastObjectId = 0;
};

} // namespace Engine
