#pragma once
#include "foundation/CrossPlatformInput.h"
#include "foundation/VantikBehaviour.h"
#include <functional>
#include <optional>
#include <vector>

namespace Ordova {
inline namespace UI {

// Keeps fingers, keys and pads from a place's screens: while one of them moves, and while owners hold the
// input closed. Sits on a widget of its own on the canvas. PanelOwner::EnableBlocker says how long a hold
// counts.
class InputBlocker : public VantikBehaviour {
public:
    static constexpr double LongestHold = 30; // seconds of real time

    std::function<Engine::SceneObject *()> ScreenOnTop;

    void Hold(Engine::Component &owner); // once for each, however often he asks
    void Release(const Engine::Component &owner);
    void ScreenIsGone(const Engine::SceneObject &screen);
    void SetMoving(bool moving); // a screen is on its way
    bool IsClosed() const { return mIsClosed; }

    void OnCreate() override;
    void OnFrame() override { Update(); }

private:
    struct Held {
        Engine::Ref<Engine::Component> Owner;
        Engine::Ref<Engine::SceneObject> Screen;
        double Until; // real time
    };
    void Update();
    void SetClosed(bool closed);

    std::vector<Held> mHolds;
    Engine::Ref<Engine::Widget> mCollider;
    std::optional<CrossPlatformInput::Cover> mCover;
    bool mIsMoving = false, mIsClosed = false;
};

} // namespace UI
} // namespace Ordova
