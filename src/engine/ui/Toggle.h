#pragma once
#include "engine/ui/Selectable.h"

namespace Engine {

// On or off. A change raises Changed, whoever made it: a finger or code. Fill a screen's toggles before
// subscribing.
class Toggle : public Selectable {
public:
    Event<bool> Changed;
    Ref<Widget> Group; // of all toggles with the same group one at most is on; a tap can't turn it off

    void SetOn(bool on); // the one it turns off in its group hears of it first

    void OnSubmit() override;
    void OnPointerClick(const Pointer &) override { OnSubmit(); }
};

} // namespace Engine
