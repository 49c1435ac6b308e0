#pragma once
#include "foundation/VantikBehaviour.h"
#include <cstdint>

namespace Ordova {
inline namespace UI {

// A control that gives way for a moment when it is selected. What it looks like then, its look says.
class ButtonHighligtedAnimation : public VantikBehaviour {
public:
    double Speed = 10;        // ways a second: one in, one back
    double TargetScale = 0.8; // where it turns round

    void OnCreate() override;
    void OnDisable() override { Rest(); }

private:
    void ButtonAnimation();
    void Rest();
    uint64_t mTween = 0;
};

} // namespace UI
} // namespace Ordova
