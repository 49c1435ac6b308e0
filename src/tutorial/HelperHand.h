#pragma once
#include "foundation/VantikBehaviour.h"
#include "views/HelperHand.h"
#include <vector>

namespace Ordova {

// A glove that points at a control from outside, where there is most room for it. Touches go through.
class HelperHand : public VantikBehaviour {
public:
    static HelperHand &Make(Engine::Widget &on); // lies over all that this one holds so far

    // It stays with the control; nullptr: it goes. What it had better not cover is in units of the widget
    // that it lies on.
    void PointAt(const Engine::Widget *control, std::vector<Engine::Rect> seen = {});

    void OnFrame() override;

private:
    struct Side {
        double Degrees;     // from pointing upwards, clockwise
        Engine::Vector2 To; // where it points
    };
    Engine::Vector2 MiddleAt(const Side &side, double distance) const;
    double Covered(const Side &side) const;
    const Side &BestSide() const;
    void Lay();

    Views::HelperHand mView;
    Engine::Ref<Engine::Widget> mOn;
    Engine::Ref<const Engine::Widget> mControl;
    std::vector<Engine::Rect> mSeen;
    double mSince = 0; // real time
};

// The control's place inside another widget, in units.
Engine::Rect PlaceInside(const Engine::Widget &on, const Engine::Widget &control);
// The same, with what a hand takes that points at the control from the left or from the right.
Engine::Rect PlaceWithHands(const Engine::Widget &on, const Engine::Widget &control);
double SharedArea(const Engine::Rect &a, const Engine::Rect &b);

} // namespace Ordova
