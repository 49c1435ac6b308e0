#pragma once
#include "foundation/ui/ButtonAnimationHelper.h"

namespace Ordova {
inline namespace UI {

// A large menu button with a light behind it while it is selected or the pointer is on it.
class SelectableMenuButton : public ButtonAnimationHelper {
public:
    Engine::Ref<Engine::SceneObject> BackLight;
    bool KeepEnabledOnInit = false; // lit from the start, until something else is selected

    void Focused(bool focus);
    void OnStart() override { Focused(mIsSelected || KeepEnabledOnInit); }

protected:
    void UpdateState() override { Focused(mIsSelected || mIsHighlighted); }
};

} // namespace UI
} // namespace Ordova
