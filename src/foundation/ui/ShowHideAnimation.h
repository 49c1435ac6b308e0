#pragma once
#include "engine/core/Event.h"
#include "foundation/VantikBehaviour.h"

namespace Engine {
class Canvas;
}
namespace Ordova {
inline namespace UI {

// Fades an overlay of a match in and out. Sits on the overlay's own object. One that goes lets
// touches through at once, to what lies below.
//
// Each movement's completed event always comes, whatever happens to the overlay meanwhile. Asking for the
// other movement before this one is over ends it at once, with its event, and turns round.
class ShowHideAnimation : public VantikBehaviour {
public:
    static constexpr double ANIMATION_DURATION = 0.25; // seconds

    Engine::Event<> ShowAnimationCompleted, HideAnimationCompleted;

    // isInputAffected: nothing on the whole canvas takes touches until it is over.
    virtual void PlayShowAnimation(bool isInputAffected) { Play(true, isInputAffected); }
    virtual void PlayHideAnimation(bool isInputAffected) { Play(false, isInputAffected); }
    bool IsAnimationActive() const;
    void OnDestroy() override { LetTouchesIn(); }

private:
    void Play(bool show, bool isInputAffected);
    void LetTouchesIn();
    uint64_t mTween = 0;
    bool mShowing = false;
    Engine::Ref<Engine::Canvas> mBlocked;
};

} // namespace UI
} // namespace Ordova
