#pragma once
#include "foundation/ui/VantikPanel.h"
#include "protocol/PlayerDetailData.h"
#include "protocol/RewardData.h"
#include "social/WornItems.h"
#include "views/Profile.h"
#include "views/Trophy.h"

namespace OrdovaService {
struct UserData;
}
namespace Ordova {
inline namespace UI {
class ButtonTabManager;
class InfoTipBox;
class ProfileStatsScrollView;

// The player himself: how far he has come, what he wears, his trophies; and on a second tab his statistics.
class ProfilePanel : public VantikPanel {
public:
    Views::Profile View;

    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override;
    Engine::Widget *FirstByKeys() const override { return View.Own->Parent(); }
    void OnVisibilityChanged(bool visibility) override;

protected:
    void SetLocalizations() override;

private:
    using Trophy = OrdovaService::TrophyItemData;
    void TabManager_OnButtonPressed(int index);
    void ShowPlayer();
    void UpdateLevelInfo(const OrdovaService::UserData &user);
    void UpdateLeague(double elo);
    void UpdateStatisticsData(); // unless they came before in this visit
    void UpdateTrophyData();     // anew each time
    void UpdateTrophy();
    void ShowTrophyInfo(size_t index);

    Engine::Ref<ButtonTabManager> mTabs;
    Engine::Ref<ProfileStatsScrollView> mStatistics;
    Engine::Ref<InfoTipBox> mTips;
    WornItems mEquipment;
    std::vector<Trophy> mTrophyItems; // as shown
    std::vector<Views::Trophy> mTrophyCells;
};

} // namespace UI
} // namespace Ordova
