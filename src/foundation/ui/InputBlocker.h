#pragma once
#include "foundation/VantikBehaviour.h"
#include <functional>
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
    bool IsMoving() const { return mIsMoving; }
    bool IsClosed() const { return mIsClosed; }

    void OnCreate() override;
    void OnFrame() override { Update(); }
    void OnDestroy() override;

private:
    struct Held {
        Engine::Ref<Engine::Component> Owner;
        Engine::Ref<Engine::SceneObject> Screen;
        double Until; // real time
    };
    void Update();
    void SetClosed(bool closed);
    void SetGates(bool open);

    std::vector<Held> mHolds;
    Engine::Ref<Engine::Widget> mCollider;
    bool mIsMoving = false, mIsClosed = false, mWasGameplayOpen = true;
};

} // namespace UI
} // namespace Ordova
