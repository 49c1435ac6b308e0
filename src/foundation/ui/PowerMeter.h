#pragma once
#include "engine/ui/Widget.h"

namespace Ordova {

// The groove in which shot power is set, with a handle that is pulled down. The look "mirror" hides the
// handle and makes it the other player's. Whoever moves it listens to its Events().
class PowerMeter : public Engine::Widget {
public:
    double Value = 0;         // 0..1
    double Cap = 1;           // what the player can reach; marked when below 1
    bool ShowsNumber = false; // the handle says the value in percent
    double Alarm = 0;         // 0..1: how bright a ring about it warns that time runs out

    double Length() const;               // of the groove, in canvas units: a finger's way from 0 to 1
    double HeightOf(double value) const; // in the groove, from the meter's top down
    void OnDraw(Engine::Painter &painter) override;
};

} // namespace Ordova
