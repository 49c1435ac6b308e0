#pragma once
#include "engine/ui/Bar.h"
#include "engine/ui/Text.h"
#include <vector>

namespace Ordova {
inline namespace UI {

// How many stars somebody has collected in a challenge, with a gift box at each count that earns a reward.
// Made from the widgets of a layout's `starTrack`.
struct ChallengeProgressBar {
    Engine::Ref<Engine::Text> ProgressText;
    Engine::Ref<Engine::Bar> Bar;
    Engine::Ref<Engine::Widget> GiftContainer;

    void UpdateBar(int collected, const std::vector<int> &rewardStarCounts, int maximum) const;
};

} // namespace UI
} // namespace Ordova
