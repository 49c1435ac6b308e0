#pragma once
#include "engine/ui/Picture.h"
#include "engine/ui/Widget.h"

namespace Ordova {

// The groove in which shot power is set: the player's cue is pulled down in it. The look "mirror" makes it
// the other player's, which nobody pulls. Whoever moves it listens to its Events().
class PowerMeter : public Engine::Widget {
public:
    double Value = 0;         // 0..1
    double Cap = 1;           // what the player can reach; marked when below 1
    Engine::PicturePtr Cue;   // upright, its tip above
    bool ShowsNumber = false; // in place of the cue: a handle with the value in percent
    double Alarm = 0;         // 0..1: how bright a ring about it warns that time runs out

    double Length() const;               // of the groove, in canvas units: a finger's way from 0 to 1
    double HeightOf(double value) const; // in the groove, from the meter's top down
    void OnDraw(Engine::Painter &painter) override;

private:
    void DrawCue(Engine::Painter &painter) const;
    void DrawHandle(Engine::Painter &painter) const;
};

} // namespace Ordova
