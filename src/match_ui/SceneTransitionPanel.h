#pragma once
#include "foundation/VantikBehaviour.h"
#include "views/Transition.h"

namespace Ordova::inline UI {

// Lies over the match while the lobby is loaded, and goes with the scene.
class SceneTransitionPanel : public VantikBehaviour {
public:
    Views::Transition View;

    void ShowPanel() { gameObject().SetActive(true); }
    void OnFrame() override;

private:
    double mTime = 0;
};

} // namespace Ordova::inline UI
