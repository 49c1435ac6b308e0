#include "foundation/ui/InputBlocker.h"
#include "engine/core/World.h"
#include "foundation/Logger.h"
#include "foundation/ui/GuiCollider.h"
#include <limits>

namespace Ordova {
inline namespace UI {

static bool IsWithin(const Engine::SceneObject *object, const Engine::SceneObject *above) {
    while (object && object != above) object = object->Parent();
    return object;
}

void InputBlocker::OnCreate() {
    mCollider = gameObject().Child("Collider", false).Add<GuiCollider>();
}

void InputBlocker::Hold(Engine::Component &owner) {
    Release(owner);
    Engine::SceneObject *top = ScreenOnTop ? ScreenOnTop() : nullptr;
    mHolds.push_back({owner, top, World().RealTime() + LongestHold});
    Update();
}
void InputBlocker::Release(const Engine::Component &owner) {
    std::erase_if(mHolds, [&owner](const Held &hold) { return hold.Owner.Get() == &owner; });
    Update();
}
void InputBlocker::ScreenIsGone(const Engine::SceneObject &screen) {
    std::erase_if(mHolds, [&screen](const Held &hold) {
        return hold.Screen.Get() == &screen || (hold.Owner && IsWithin(&hold.Owner->Object(), &screen));
    });
    Update();
}
void InputBlocker::SetMoving(bool moving) {
    mIsMoving = moving;
    Update();
}

void InputBlocker::Update() {
    std::erase_if(mHolds, [this](const Held &hold) {
        const bool isOver = World().RealTime() >= hold.Until;
        if (isOver && hold.Owner)
            Logger::LogWarning("Nobody opened the input again for " + hold.Owner->Object().Name);
        return isOver || !hold.Owner;
    });
    const Engine::SceneObject *top = ScreenOnTop ? ScreenOnTop() : nullptr;
    bool closed = mIsMoving;
    for (const Held &hold : mHolds)
        closed |= hold.Screen.Get() == top || IsWithin(&hold.Owner->Object(), top);
    SetClosed(closed);
}

void InputBlocker::SetClosed(bool closed) {
    if (closed == std::exchange(mIsClosed, closed)) return;
    if (closed)
        mCover.emplace();
    else
        mCover.reset();
    gameObject().SetSiblingIndex(std::numeric_limits<int>::max());
    mCollider->Object().SetActive(closed); // touches
    if (auto *canvas = gameObject().Parent()->Find<Engine::Widget>())
        canvas->Interactable = !closed; // keys and pad
}

} // namespace UI
} // namespace Ordova
