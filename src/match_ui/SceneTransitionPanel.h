#pragma once
#include "foundation/VantikBehaviour.h"
#include "views/Transition.h"

namespace Ordova {
inline namespace UI {

// The curtain before the match: until its room stands, and again while the lobby is loaded. Says what is
// going on if that takes longer than a moment.
class SceneTransitionPanel : public VantikBehaviour {
public:
    Views::Transition View;

    void ShowPanel();
    void HidePanel() { mOpens = true; }
    void OnFrame() override;

private:
    double mTime = 0; // seconds since it was shown
    bool mOpens = false;
};

} // namespace UI
} // namespace Ordova
