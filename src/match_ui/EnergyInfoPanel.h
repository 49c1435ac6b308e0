#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "views/EnergyInfo.h"

namespace Ordova {
inline namespace UI {

// Asks, below the board, whether to play to a higher score: before the player offers it, and when the other
// one did. Says what that costs, and sells the energy that is missing. It lies over the match without holding
// it up.
class EnergyInfoPanel : public VantikBehaviour {
public:
    Views::EnergyInfo View;

    void SetUp(IngameUIManager &interface);
    // isRequested: by the other player. The answer comes once: true for yes.
    void SetupPanel(int offerScore, int energyFee, bool isRequested, std::function<void(bool)> answer);
    void Withdraw(); // it is asked no more
    void OnFrame() override;
    bool IsVisible() const { return View.Strip->Object().ActiveSelf(); }

private:
    void Answer(bool yes);
    void OfferRefill(std::function<void()> bought);

    Engine::Ref<IngameUIManager> mInterface;
    int mRefillPrice = 0; // gold
    std::function<void(bool)> mAnswer;
};

} // namespace UI
} // namespace Ordova
