#include "engine/core/World.h"
#include "engine/core/Log.h"
#include "engine/core/RunningRoutine.h"
#include <algorithm>

namespace Engine {
World::World() : mRoot(new SceneObject(*this, "root", nullptr)) {}
World::~World() {
    mRoot->Destroy();
    Flush();
}
void World::Clear() {
    for (SceneObject *object : mRoot->Children()) object->Destroy();
    Flush();
}

void World::Frame(double realSeconds, bool isSeen) {
    ++mFrame;
    mRealFrameTime = realSeconds;
    mRealTime += realSeconds;
    mFrameTime = realSeconds * TimeScale;
    mTime += mFrameTime;
    Run(SampleInput, "input");
    mStepDebt += std::min(mFrameTime, isSeen ? MostCatchUp : MostUnseen);
    for (; mStepDebt >= StepLength - 1e-9; mStepDebt -= StepLength, mStepOffset += StepLength) {
        ++mStep;
        CallStarts();
        CallHooks(StepHook, &Component::OnStep, "OnStep");
        Run(Solve, "physics");
        ResumeDue(Wait::Steps);
    }
    mStepOffset = 0;
    Run(RaisePointerEvents, "interface");
    CallStarts();
    CallHooks(FrameHook, &Component::OnFrame, "OnFrame");
    ResumeDue(Wait::Frames);
    CallStarts();
    CallHooks(AfterFrameHook, &Component::OnAfterFrame, "OnAfterFrame");
    Run(Draw, "drawing");
    ResumeDue(Wait::EndOfFrame);
    Flush();
    if (LoadScenes) LoadScenes();
}

// ---- hooks ----
void World::Report(const char *where, std::exception_ptr error) {
    if (OnError) return OnError(where, error);
    Log(LogKind::Exception, std::string("EXCEPTION: ") + Describe(error) + "\nStackTrace:\n" + where);
}
void World::Run(const std::function<void()> &part, const char *name) {
    if (part) Guard(name, part);
}
void World::Call(Component *component, void (Component::*hook)(), const char *where) {
    Guard(where, [=] { (component->*hook)(); });
}
// Brings components in line with their switches and their objects' activity.
void World::Settle(const std::vector<Component *> &components) {
    for (Component *c : components)
        if (c->mObject->mActiveInHierarchy && !c->mCreated) {
            c->mCreated = true;
            Call(c, &Component::OnCreate, "OnCreate");
        }
    for (Component *c : components) {
        const bool live = c->mCreated && c->mEnabled && !c->mDying && c->mObject->mActiveInHierarchy;
        if (live == c->mLive) continue;
        c->mLive = live;
        if (live && !c->mStarted) mToStart.push_back(c);
        Call(c, live ? &Component::OnEnable : &Component::OnDisable, live ? "OnEnable" : "OnDisable");
    }
}
void World::CallStarts() {
    for (size_t i = 0; i < mToStart.size(); ++i)
        if (Component *c = mToStart[i]; c->mLive && !c->mStarted) {
            c->mStarted = true;
            Call(c, &Component::OnStart, "OnStart");
        }
    mToStart.clear();
}
void World::CallHooks(Hook hook, void (Component::*method)(), const char *where) {
    auto &hooked = mHooked[hook];
    for (const Hooked &fresh : mFresh[hook])
        hooked.insert(std::upper_bound(hooked.begin(), hooked.end(), fresh,
                                       [](auto &a, auto &b) { return a.Order < b.Order; }),
                      fresh);
    mFresh[hook].clear();
    for (const Hooked &h : hooked)
        if (h.Owner->mLive && h.Owner->mStarted) Call(h.Owner, method, where);
}

// ---- routines ----
static const char *NameOf(const RunningRoutine &r) {
    return r.Name.empty() ? "routine" : r.Name.c_str();
}
void RoutinePromise::Finished(RoutinePromise &p) noexcept {
    p.Run->Top = p.Caller;
}
void RoutinePromise::Call(RoutinePromise &child) {
    child.Run = Run;
    child.Caller = this;
    Run->Top = &child;
}
void RoutinePromise::SetWait(const Wait &wait) {
    const World &world = Run->Owner->World();
    Run->Waiting = wait;
    Run->SinceFrame = world.mFrame;
    Run->SincePhase = world.mPhase;
    Run->Due = wait.Amount + (wait.Kind == Wait::Frames        ? double(world.mFrame)
                              : wait.Kind == Wait::Seconds     ? world.mTime
                              : wait.Kind == Wait::RealSeconds ? world.mRealTime
                                                               : 0);
}

RoutineHandle World::Launch(Component *owner, Routine routine, const char *name, std::shared_ptr<void> keep) {
    if (!owner->mObject->mActiveInHierarchy || owner->mDying) return {};
    auto handle = routine.Release();
    auto &promise = handle.promise();
    mRoutines.push_back(std::make_unique<RunningRoutine>(
        RunningRoutine{++mLastRoutine, name, owner, handle, &promise, &promise, std::move(keep)}));
    RunningRoutine &run = *mRoutines.back();
    promise.Run = &run;
    const RoutineHandle id{run.Id};
    Resume(run);
    return id;
}
void World::Resume(RunningRoutine &r) {
    ++mResuming;
    r.OnStack = true;
    do {
        r.Waiting.Kind = Wait::None;
        r.Top->Self.resume();
    } while (!r.Dead && r.Top && r.Waiting.Kind == Wait::None);
    r.OnStack = false;
    if (!r.Top && r.First->Error) Report(NameOf(r), r.First->Error);
    if (r.Dead || !r.Top) Kill(r);
    --mResuming;
}
void World::Kill(RunningRoutine &r) {
    r.Dead = true;
    if (r.OnStack || !r.Root) return; // a running frame is freed at its next wait
    ++mResuming;
    std::exchange(r.Root, {}).destroy();
    r.Keep.reset();
    for (size_t i = 0; i < mRoutines.size(); ++i)
        if (auto &o = *mRoutines[i];
            !o.Dead && !o.OnStack && o.Waiting.Kind == Wait::Join && o.Due == double(r.Id))
            Resume(o);
    --mResuming;
}
void World::StopIf(const std::function<bool(RunningRoutine &)> &matches) {
    for (size_t i = 0; i < mRoutines.size(); ++i)
        if (!mRoutines[i]->Dead && matches(*mRoutines[i])) Kill(*mRoutines[i]);
}
void World::Sweep() {
    if (!mResuming) std::erase_if(mRoutines, [](auto &r) { return r->Dead && !r->Root; });
}
// Asks a routine's condition. One that throws ends the routine.
bool World::Test(RunningRoutine &r) {
    bool holds = false;
    r.OnStack = true; // the condition lives in the routine's frame, and may stop it
    try {
        holds = r.Waiting.Test(r.Waiting.Argument);
    } catch (...) {
        Report(NameOf(r), std::current_exception());
        r.Dead = true;
    }
    r.OnStack = false;
    if (r.Dead) Kill(r);
    return holds && !r.Dead;
}
bool World::IsDue(RunningRoutine &r, Wait::WaitKind phase) {
    const bool later = r.SinceFrame < mFrame;
    switch (r.Waiting.Kind) {
    case Wait::Frames: return phase == Wait::Frames && double(mFrame) >= r.Due;
    case Wait::Seconds: return phase == Wait::Frames && later && mTime >= r.Due;
    case Wait::RealSeconds: return phase == Wait::Frames && later && mRealTime >= r.Due;
    case Wait::Until: return phase == Wait::Frames && later && Test(r);
    case Wait::Join:
        return phase == Wait::Frames && std::none_of(mRoutines.begin(), mRoutines.end(), [&](auto &o) {
                   return !o->Dead && double(o->Id) == r.Due;
               });
    case Wait::Steps: return phase == Wait::Steps && --r.Due <= 0;
    case Wait::EndOfFrame: return phase == Wait::EndOfFrame;
    case Wait::None: return false;
    }
    return false;
}
void World::ResumeDue(Wait::WaitKind phase) {
    ++mPhase;
    ++mResuming;
    for (size_t i = 0, n = mRoutines.size(); i < n; ++i) {
        RunningRoutine &r = *mRoutines[i];
        if (phase != Wait::Frames && r.Waiting.Kind != phase) continue; // spares most of the work of a step
        if (!r.Dead && !r.OnStack && r.SincePhase < mPhase && IsDue(r, phase)) Resume(r);
    }
    --mResuming;
    Sweep();
}

// ---- destruction ----
void World::StopRoutinesOfDying() {
    StopIf([](RunningRoutine &r) {
        for (auto *p = r.Top; p; p = p->Caller)
            if (p->Host && p->Host->mDying) return true;
        return r.Owner->mDying;
    });
}
void World::Bury(const std::vector<Component *> &dying) {
    StopRoutinesOfDying();
    for (Component *c : dying)
        if (c->mCreated) Call(c, &Component::OnDestroy, "OnDestroy");
    StopRoutinesOfDying(); // a destroy hook may have led others to call a routine of the dead
    for (Component *c : dying) Slots::Release(c->mSlot);
}
void World::Flush() {
    if (mCalling || mResuming) return; // never free what is still on the stack
    std::vector<SceneObject *> deadObjects;
    std::vector<Component *> deadComponents;
    for (size_t i = 0, k = 0; i < mDoomed.size() || k < mDoomedComponents.size();) {
        if (k < mDoomedComponents.size()) {
            Component *c = mDoomedComponents[k++];
            if (std::exchange(c->mDying, true)) continue;
            Settle({c});
            Bury({c});
            deadComponents.push_back(c);
            continue;
        }
        SceneObject *doomed = mDoomed[i++];
        if (doomed->mDying) continue;
        std::vector<SceneObject *> tree{doomed};
        for (size_t t = 0; t < tree.size(); ++t)
            tree.insert(tree.end(), tree[t]->mChildren.begin(), tree[t]->mChildren.end());
        std::erase_if(tree, [](SceneObject *o) { return o->mDying; });
        std::vector<Component *> dying;
        for (SceneObject *o : tree) {
            o->mDying = true;
            for (Component *c : o->mComponents)
                if (!std::exchange(c->mDying, true)) dying.push_back(c);
        }
        doomed->RefreshActive();
        Bury(dying);
        for (SceneObject *o : tree) Slots::Release(o->mSlot);
        if (doomed->mParent && !doomed->mParent->mDying) std::erase(doomed->mParent->mChildren, doomed);
        deadObjects.insert(deadObjects.end(), tree.begin(), tree.end());
    }
    mDoomed.clear();
    mDoomedComponents.clear();
    if (deadObjects.empty() && deadComponents.empty()) return;
    for (int h = 0; h < HookCount; ++h)
        for (auto *list : {&mHooked[h], &mFresh[h]})
            std::erase_if(*list, [](const Hooked &x) { return x.Owner->mDying; });
    std::erase_if(mToStart, [](Component *c) { return c->mDying; });
    Sweep();
    for (Component *c : deadComponents) {
        std::erase(c->mObject->mComponents, c);
        delete c;
    }
    for (SceneObject *o : deadObjects) delete o;
}
} // namespace Engine
