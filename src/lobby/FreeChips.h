#pragma once
#include "foundation/VantikBehaviour.h"
#include "views/Home.h"

namespace Ordova {
inline namespace UI {
class PanelOwner;

// Of the home screen: chips for a watched video, or how long it is until the next one.
class FreeChips : public VantikBehaviour {
public:
    Views::Home View;
    Engine::Ref<PanelOwner> Owner;

    void OnCreate() override;
    void OnFrame() override; // shows what can be had now

private:
    void OnVideoRewardButtonClicked();
    bool mIsWatching = false;
};

} // namespace UI
} // namespace Ordova
