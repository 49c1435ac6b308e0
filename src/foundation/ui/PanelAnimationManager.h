#pragma once
#include "engine/core/Event.h"
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// Fades a lobby screen in and out. Sits on the screen's own object.
//
// The started event comes within the call, the completed one always after it, whatever happens to the screen
// meanwhile: when it is deactivated, and also when the other movement is asked for before this one is over.
// The lobby opens nothing and takes no input until it has come.
class PanelAnimationManager : public VantikBehaviour {
public:
    double Seconds = 0.2;
    Engine::Ref<Engine::Widget> Rising; // a dialog that also grows a little while it comes

    Engine::Event<> ShowAnimationStarted, HideAnimationStarted, ShowAnimationCompleted,
        HideAnimationCompleted;

    void PlayShowAnimation(); // begins to move after the current frame
    void PlayHideAnimation();
    bool IsAnimationActive() const;

private:
    void Play(bool show);
    uint64_t mTween = 0;
};

} // namespace UI
} // namespace Ordova
