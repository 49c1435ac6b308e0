#pragma once
#include "engine/core/Event.h"
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// A layer over a panel, gone at a tap on it. Sits on the layer's widget, whose object stays active while it
// is hidden.
class OverlayController : public VantikBehaviour {
public:
    Engine::Event<> OnShown, OnHide;

    void Show();
    void Hide();
    void OnCreate() override;
};

} // namespace UI
} // namespace Ordova
