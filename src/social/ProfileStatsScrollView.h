#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "protocol/PlayerDetailData.h"
#include "views/Figure.h"
#include "views/Number.h"

namespace Ordova {
inline namespace UI {

// The player's statistics: a card for each discipline, and one for all of them together.
class ProfileStatsScrollView : public VantikScrollAdapterOf<Views::Figure> {
public:
    void ShowItems(std::vector<OrdovaService::PlayerStatistics> statistics);

protected:
    void OnRowMade(const Views::Figure &) override {}
    void UpdateViewsHolder(const Views::Figure &row, int index) override;

private:
    std::vector<OrdovaService::PlayerStatistics> mStatistics;
    std::map<Engine::Widget *, std::vector<Views::Number>> mNumbers; // of each card
};

} // namespace UI
} // namespace Ordova
