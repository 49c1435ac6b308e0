#pragma once
#include "engine/ui/Toggle.h"

namespace Engine {

// A toggle drawn as a knob that slides from side to side.
class Switch : public Toggle {
public:
    void OnDraw(Painter &painter) override;
    bool TakesRow() const override { return true; } // its label stands there

private:
    double mKnob = -1; // 0 off .. 1 on; -1: not drawn yet
};

} // namespace Engine
