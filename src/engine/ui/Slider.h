#pragma once
#include "engine/ui/Selectable.h"

namespace Engine {

// A value between Least and Most, set by dragging sideways or by a tap. A change raises Changed, whoever made
// it: a finger, a pad or code. Fill a screen's sliders before subscribing.
class Slider : public Selectable {
public:
    double Least = 0, Most = 1;
    bool WholeNumbers = false;
    double PadStep = 0.05; // share of the range that one press of a pad moves it

    Event<double> Changed;
    Event<> Released; // the finger left it, or the pad moved it: the moment to store the value

    double Value() const { return mValue; }
    void SetValue(double value); // clamped
    double Share() const { return InverseLerp(Least, Most, mValue); }

    void SetProperty(const std::string &name, const std::string &value) override;
    bool TakesDrag(Vector2 way) const override { return way.x != 0; }
    void OnDrag(const Pointer &pointer) override { Follow(pointer); }
    void OnDragEnd(const Pointer &) override { Released(); }
    void OnPointerClick(const Pointer &pointer) override;
    bool OnMove(Direction way) override;
    void OnDraw(Painter &painter) override;

private:
    void Follow(const Pointer &pointer);
    double mValue = 0;
};

} // namespace Engine
