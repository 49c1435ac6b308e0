#pragma once
#include "engine/ui/Widget.h"

namespace Engine {

enum class NavigationMode : uint8_t { None, Automatic, Explicit }; // Automatic: the nearest one that way
enum class Direction : uint8_t { Up, Down, Left, Right };

class Selectable;
struct Navigation {
    NavigationMode Mode = NavigationMode::Automatic;
    Ref<Selectable> Up, Down, Left, Right;
};

// A control that pad and keys can select. One at most is selected: see Interface::Select.
class Selectable : public Widget {
public:
    Engine::Navigation Navigation;
    bool Browsable = false; // can be selected while it can't be used, so that its list scrolls to it

    bool IsSelected() const;

    virtual void OnSubmit() {} // enter key or the pad's A while selected
    virtual bool OnMove(Direction way) {
        (void)way;
        return false;
    } // true: used up, the selection stays

    bool TakesPointer() const override { return true; }
    unsigned Forms() const override;
    void OnDrawAbove(Painter &painter) override;

private:
    friend class Interface;
    bool mPressed = false, mHovered = false; // by a finger; by a finger or mouse
};

} // namespace Engine
