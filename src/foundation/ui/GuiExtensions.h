#pragma once
#include "engine/ui/Widget.h"

namespace Ordova {
inline namespace UI {

// Seen and used, or neither; inactive ones may shine through.
inline void SetCanvasGroupActivity(Engine::Widget &group, bool isActive, double disabledAlpha) {
    group.Alpha = isActive ? 1 : disabledAlpha;
    group.Interactable = group.BlocksTouches = isActive;
}
inline void ShowCanvasGroup(Engine::Widget &group) {
    SetCanvasGroupActivity(group, true, 0);
}
inline void HideCanvasGroup(Engine::Widget &group) {
    SetCanvasGroupActivity(group, false, 0);
}

} // namespace UI
} // namespace Ordova
