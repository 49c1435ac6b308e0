#pragma once
#include "engine/core/Component.h"
#include <cstdint>
#include <functional>

namespace Engine {

enum class Ease : uint8_t { None, In, Out, InOut, Back }; // Back: a little past the end, and back

// Movement over real time, so that menus also move while the game is paused.
//
//     Tween::Run(*this, 0.2, [this](double t) { mPanel->Alpha = t; }, [this] { ShowAnimationCompleted(); });
//
// Step gets 0..1, and exactly 1 in the end; then done is called. Both go on when the owner is disabled or
// its object is deactivated meanwhile: whoever waits for the end always gets it. Only the owner's destruction
// and Stop end them without.
class Tween {
public:
    static uint64_t Run(Component &owner, double seconds, std::function<void(double)> step,
                        std::function<void()> done = {}, Ease ease = Ease::Out);
    static void Stop(World &world, uint64_t tween);
    static void Finish(World &world, uint64_t tween); // the last step and done, now
    static bool IsRunning(World &world, uint64_t tween);
};

} // namespace Engine
