#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "views/Practice.h"

namespace Ordova {
inline namespace UI {

// The buttons of a practice match: a new rack, the last shot again, and balls that can be dragged about.
class V2PracticeController : public VantikBehaviour {
public:
    Views::Practice View;

    void Initialize(IngameUIManager &interface);
    void SetInteractionReplayReset(bool interaction); // off while balls are dragged
    void SetInteractionReposition(bool interaction);  // off while balls roll
    void SetCanReplay() { View.Replay->Interactable = true; }
    void ShowTooltip(); // until the next touch: the table is cleared

    void OnFrame() override;

private:
    Engine::Ref<IngameUIManager> mInterface;
    bool mShowsTooltip = false;
};

} // namespace UI
} // namespace Ordova
