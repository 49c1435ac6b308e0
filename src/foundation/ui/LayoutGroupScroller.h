#pragma once
#include "engine/ui/ScrollView.h"
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {

// Brings one of the items of a scroll view to its beginning, as far as the content allows.
class LayoutGroupScroller : public VantikBehaviour {
public:
    Engine::Ref<Engine::ScrollView> ScrollRect;

    void Initialize(std::vector<Engine::Ref<Engine::Widget>> items); // in the order of the layout
    void ScrollTo(int itemIndex, bool fast); // fast: at once. The item of the last call is left where it is

private:
    std::vector<Engine::Ref<Engine::Widget>> mItems;
    int mCurrentId = -1;
};

} // namespace UI
} // namespace Ordova
