#pragma once
#include "challenges/Tournaments.h"
#include "foundation/ui/VantikScrollAdapter.h"
#include "views/Arena.h"

namespace Ordova {
inline namespace UI {

// The cards of the arenas.
class TournamentEntryScrollItemAdapter : public VantikScrollAdapterOf<Views::Arena> {
public:
    using Tier = Tournaments::Tier;
    std::function<void(const Tier &)> Chosen; // an open one

    // Begins with the best that is open and can be paid; that one is lit.
    void ShowItems(std::vector<Tier> arenas, const Tournaments::Progress *progress,
                   const OrdovaService::UserData &user);
    int Count() const { return int(mArenas.size()); }
    Engine::Widget *Best() const { return List().RowOf(std::max(mBest, 0)); } // nullptr: out of sight

protected:
    void OnRowMade(const Views::Arena &row) override;
    void UpdateViewsHolder(const Views::Arena &row, int index) override;

private:
    std::string WhyLocked(int index) const;

    std::vector<Tier> mArenas;
    std::vector<bool> mIsOpen;
    int mBest = -1, mLevel = 0, mHighest = 0;
};

} // namespace UI
} // namespace Ordova
