#pragma once
#include "challenges/Tournaments.h"
#include "foundation/ui/VantikScrollAdapter.h"
#include "views/Round.h"

namespace Ordova {
inline namespace UI {

// The rounds of an arena as the steps of a stair.
class RoundEntryScrollItemAdapter : public VantikScrollAdapterOf<Views::Round> {
public:
    std::function<void()> Play;
    std::function<void(const Tournaments::Round &)> Skip;

    void ShowItems(const Tournaments::Tier &tier, const Tournaments::Progress &progress);
    Engine::Widget *Current() const {
        return List().RowOf(mProgress.CurrentRoundIndex.value_or(0));
    } // nullptr: out of sight

protected:
    void OnRowMade(const Views::Round &row) override;
    void UpdateViewsHolder(const Views::Round &row, int index) override;

private:
    std::vector<Tournaments::Round> mRounds;
    Tournaments::Progress mProgress;
};

} // namespace UI
} // namespace Ordova
