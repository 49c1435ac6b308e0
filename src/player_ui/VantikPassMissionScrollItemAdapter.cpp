/*
 * Shows the missions of one pass as rows of a scrolling list. ShowItems takes over the missions
 * and has the rows redrawn, UpdateViewsHolder dresses a row for the state of its mission, and
 * OnFrame keeps the clocks of claimed rows running. Clicks leave through the callbacks Claimed and
 * ReplaceAsked, which may be unset. CanReplace is called without such a check, so it must be set
 * before a row with an unfinished mission is drawn.
 */
#include "player_ui/VantikPassMissionScrollItemAdapter.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using OrdovaService::ObjectiveState;
using Clock = std::chrono::system_clock;

void VantikPassMissionScrollItemAdapter::ShowItems(std::vector<Mission> missions) {
    // The missions come first, because UpdateViewsHolder looks up its index in mMissions.
    mMissions = std::move(missions);
    ChangeItemCountTo(int(mMissions.size()));
    UpdateAllVisibleItems();
    // With the states Claimed, Completed, Completed this scrolls to 1; with nothing to claim it
    // goes to the top.
    const auto done = std::ranges::find(mMissions, ObjectiveState::Completed, &Mission::State);
    ScrollTo(done == mMissions.end() ? 0 : int(done - mMissions.begin()));
}

void VantikPassMissionScrollItemAdapter::OnRowMade(const Views::Mission &row) {
    mRows.push_back(row);
    const Engine::Ref<Engine::Component> self = this;
    // The row is kept rather than an index, so IndexOf tells at the click which mission the row
    // shows; a negative answer is ignored.
    row.Claim->Clicked.Add(self, [this, row] {
        if (const int i = IndexOf(row); i >= 0 && Claimed) Claimed(mMissions[size_t(i)], *row.Reward);
    });
    row.Swap->Clicked.Add(self, [this, row] {
        if (const int i = IndexOf(row); i >= 0 && ReplaceAsked) ReplaceAsked(mMissions[size_t(i)]);
    });
}

void VantikPassMissionScrollItemAdapter::UpdateViewsHolder(const Views::Mission &row, int index) {
    const Mission &mission = mMissions[size_t(index)];
    const bool isClaimed = mission.State == ObjectiveState::Claimed;
    const bool isDone = mission.State == ObjectiveState::Completed;
    row.Next->Object().SetActive(isClaimed);
    row.Picture->Object().SetActive(!isClaimed);
    row.Task->Object().SetActive(!isClaimed);
    row.Reward->Object().SetActive(!isClaimed);
    row.Claim->Object().SetActive(isDone);
    row.Progress->Object().SetActive(!isDone);
    row.Swap->Object().SetActive(!isClaimed && !isDone && CanReplace(mission));
    // A claimed row keeps its old texts and picture, since those parts were just hidden.
    if (isClaimed) return;
    row.Description->SetText(FormatText(Localization::Localize(mission.Description), mission.ProgressGoal));
    // The cast keeps the fraction, so 3 of 4 gives 0.75; a goal of 0 gives 0 instead of a division
    // by zero.
    row.Done->Value = mission.ProgressGoal ? double(mission.Progress) / mission.ProgressGoal : 0;
    row.Count->SetText(FormatText("{0:n0}/{1:n0}", mission.Progress, mission.ProgressGoal));
    row.Count->Object().SetActive(mission.ProgressGoal > 1); // "Win 2 matches in a row" counts as one step
    row.Stars->SetText(std::to_string(mission.RewardValue));
    ShowPicture(*row.Picture, HelperManager::GetMissionUrl(mission.ImageName));
}

void VantikPassMissionScrollItemAdapter::OnFrame() {
    for (const Views::Mission &row : mRows) {
        // Next is active on claimed rows only, so it doubles as the mark of a row with a clock.
        const int i = row.Next->Object().Active() ? IndexOf(row) : -1;
        if (i >= 0)
            row.Clock->SetText(
                GetTimerString(mMissions[size_t(i)].ExpireDate - mWebConnection->PlayerData->Now()));
    }
}

std::string VantikPassMissionScrollItemAdapter::GetTimerString(Clock::duration timeLeft) {
    using namespace std::chrono;
    // Time that has run out stays at zero. Hours aren't wrapped into days: 90061 seconds become
    // 25, 1 and 1.
    const auto left = std::max(duration_cast<seconds>(timeLeft), 0s);
    const hh_mm_ss clock(left);
    return FormatText(Localization::Localize("ID_Abr_HourMinuteSecond"), clock.hours().count(),
                      clock.minutes().count(), clock.seconds().count());
}

} // namespace UI
} // namespace Ordova
