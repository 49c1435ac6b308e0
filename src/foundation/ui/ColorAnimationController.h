#pragma once
#include "engine/ui/Shapes.h"
#include "foundation/VantikBehaviour.h"
#include <functional>

namespace Ordova {
inline namespace UI {

// Moves the colour of something between two colours and back, for warnings.
class ColorAnimationController : public VantikBehaviour {
public:
    std::function<void(Engine::Color)> Paint; // gives the colour to whatever shows it
    Engine::Color FromColor = Engine::White, ToColor = Engine::White;
    double TotalTime = 0.5; // seconds one way

    void SetColorAnimation(bool enabled); // off: FromColor
    void OnFrame() override;

private:
    bool mRuns = false;
    double mTimePassed = 0;
};

} // namespace UI
} // namespace Ordova
