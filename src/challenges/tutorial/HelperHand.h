#pragma once
#include "foundation/VantikBehaviour.h"
#include "views/HelperHand.h"

namespace Ordova {

// A glove that points at a control, from where there is room for it. Touches go through.
class HelperHand : public VantikBehaviour {
public:
    static HelperHand &Make(Engine::Widget &on); // lies over all that this one holds so far

    void PointAt(const Engine::Widget *control); // and stays with it; nullptr: it goes

    void OnFrame() override;

private:
    void Lay();

    Views::HelperHand mView;
    Engine::Ref<Engine::Widget> mOn;
    Engine::Ref<const Engine::Widget> mControl;
    double mSince = 0; // real time
};

// The control's place inside another widget, in units.
Engine::Rect PlaceInside(const Engine::Widget &on, const Engine::Widget &control);

} // namespace Ordova
