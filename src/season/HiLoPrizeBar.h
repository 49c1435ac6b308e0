#pragma once
#include "foundation/VantikBehaviour.h"
#include "protocol/MiniGamesData.h"
#include <vector>

namespace Ordova {
inline namespace UI {

// The prizes of a hi-lo game, the highest on top, and a mark for each right guess on the way to them. Sits on
// the column that it fills.
class HiLoPrizeBar : public VantikBehaviour {
public:
    void SetPrizes(const OrdovaService::HighLowPacketData &packet, int cashOutInterval); // unmarked
    void SetProgress(int rightGuesses, bool success); // without success, the next one was wrong

private:
    std::vector<Engine::Ref<Engine::Widget>> mPlaces; // one for each guess, the first at the bottom
    int mMarked = 0;
};

} // namespace UI
} // namespace Ordova
