#pragma once
#include "engine/ui/Selectable.h"

namespace Engine {

// Raises Clicked when a finger goes down and up on it without dragging, on submit, and from code.
class Button : public Selectable {
public:
    Event<> Clicked;

    void Click(); // as a click would; does nothing while not interactable

    void OnSubmit() override { Click(); }
    void OnPointerClick(const Pointer &) override { Click(); }
};

} // namespace Engine
