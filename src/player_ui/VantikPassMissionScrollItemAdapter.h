#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "protocol/PlayerObjectiveData.h"
#include "views/Mission.h"

namespace Ordova {
inline namespace UI {

// The list of one pass's missions: how far each has come, what it brings, and when the next one arrives.
class VantikPassMissionScrollItemAdapter : public VantikScrollAdapterOf<Views::Mission> {
public:
    using Mission = OrdovaService::PlayerObjectiveData;

    std::function<bool(const Mission &)> CanReplace; // offers to change one that isn't done for another
    std::function<void(const Mission &, Engine::Widget &stars)> Claimed; // the button was pressed
    std::function<void(const Mission &)> ReplaceAsked;

    void ShowItems(std::vector<Mission> missions); // begins with the first that can be claimed

    void OnFrame() override; // the clock of the next mission
    static std::string GetTimerString(std::chrono::system_clock::duration timeLeft); // "5h 12m 9s"

protected:
    void OnRowMade(const Views::Mission &row) override;
    void UpdateViewsHolder(const Views::Mission &row, int index) override;

private:
    std::vector<Mission> mMissions;
    std::vector<Views::Mission> mRows;
};

} // namespace UI
} // namespace Ordova
