#pragma once
#include "engine/core/World.h"
#include "foundation/ui/VirtualCursorBehaviour.h"

namespace Ordova {
inline namespace UI {

// A pointer for players without a mouse: CrossPlatformInput::GetAxis moves it, slowly during precise aiming.
// Nothing happens before Init, which a match scene may call.
class VirtualCursor {
public:
    static void Init(Engine::World &world) { // hidden at first
        if (!sCursorBehaviour) {
            sCursorBehaviour = world.Root().Child("VirtualCursor").Add<VirtualCursorBehaviour>();
            sCursorBehaviour->Init();
        }
        HideCursor();
    }
    static void ShowCursor() { // in the middle
        if (sCursorBehaviour) sCursorBehaviour->ShowCursor();
    }
    static void HideCursor() {
        if (sCursorBehaviour) sCursorBehaviour->HideCursor();
    }
    static void SetCursor(Engine::PicturePtr texture, Engine::Vector2 hotspot) {
        if (sCursorBehaviour) sCursorBehaviour->SetCursor(std::move(texture), hotspot);
    }
    static Engine::Vector2 GetCursorViewportPoint() { // 0, 0 is the lower left corner, 1, 1 the upper right
        return sCursorBehaviour ? sCursorBehaviour->GetCursorViewportPoint() : Engine::Vector2(0);
    }

private:
    static inline Engine::Ref<VirtualCursorBehaviour> sCursorBehaviour;
};

} // namespace UI
} // namespace Ordova
