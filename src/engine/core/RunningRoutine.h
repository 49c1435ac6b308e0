#pragma once
#include "engine/core/Routine.h"
#include <memory>
#include <string>

namespace Engine {

// The world's record of one started routine. Only the core uses it.
struct RunningRoutine {
    uint64_t Id;
    std::string Name;
    Component *Owner;
    std::coroutine_handle<> Root;
    RoutinePromise *First, *Top; // the routine itself, and the innermost one that it awaits
    std::shared_ptr<void> Keep;  // the closure that it runs in
    Wait Waiting{};
    double Due = 0;
    uint64_t SinceFrame = 0, SincePhase = 0;
    bool OnStack = false, Dead = false;
};

} // namespace Engine
