#include "social/ProfileStatsScrollView.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/EnumNames.h"
#include "foundation/Phrases.h"
#include "lobby/Disciplines.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void ProfileStatsScrollView::ShowItems(std::vector<PlayerStatistics> statistics) {
    std::erase_if(statistics, [](const PlayerStatistics &one) { // a backend may have more games
        return one.GameType != PlayerStatisticsRequest::EveryGameType && NameOfMember(one.GameType).empty();
    });
    mStatistics = std::move(statistics);
    ChangeItemCountTo(int(mStatistics.size()));
}

void ProfileStatsScrollView::UpdateViewsHolder(const Views::Figure &row, int index) {
    const PlayerStatistics &shown = mStatistics[size_t(index)];
    const bool isAll = shown.GameType == PlayerStatisticsRequest::EveryGameType;
    row.All->Object().SetActive(isAll);
    row.Art->Object().SetActive(!isAll);
    row.Title->SetKey(isAll ? "ID_Overall" : DisciplineOf(shown.GameType).Name);
    if (!isAll)
        row.Art->Picture =
            World().Get<Engine::LayoutLibrary>().Pictures.Read(DisciplineOf(shown.GameType).Picture);

    auto &numbers = mNumbers[row.Root.Get()];
    while (numbers.size() < shown.StatsData.size()) numbers.emplace_back(row.Numbers->Object());
    for (size_t i = 0; i < numbers.size(); ++i) {
        const bool isUsed = i < shown.StatsData.size();
        numbers[i].Root->Object().SetActive(isUsed);
        if (!isUsed) continue;
        numbers[i].Key->SetKey(shown.StatsData[i].first);
        numbers[i].Value->SetText(Figure(shown.StatsData[i].second));
    }
}

} // namespace UI
} // namespace Ordova
