#pragma once
#include "foundation/ui/VantikPanel.h"
#include "protocol/LeaderboardData.h"
#include "views/Leaderboards.h"
#include <array>

namespace Ordova {
inline namespace UI {
class ButtonTabManager;
class LeaderboardScrollItemAdapter;

// Four rankings: of the season, among friends, in the player's country and in the world. The backend makes
// all of them anew from time to time, and tells when.
class LeaderboardsPanel : public VantikPanel {
public:
    Views::Leaderboards View;

    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override;
    Engine::Widget *FirstByKeys() const override { return View.Players.Get(); }
    void OnFrame() override; // the time until the next one

protected:
    void OnShownForFirstTime() override;
    void SetLocalizations() override;

private:
    enum Tab { Season, Friends, Country, Global }; // in the order of the buttons
    using Data = OrdovaService::LeaderboardData;
    struct Ranking {
        std::optional<Data> Known; // the last one
        bool IsAsking = false, MayHaveChanged = false;
        double AskAgain = 0; // not before this moment of real time
    };

    void TabManager_OnButtonPressed(int index);
    bool IsOld(Tab tab) const;
    void SendPlayerRankingRequest(Tab tab);
    void PlayerRankingResponse(Tab tab, bool succeeded, Data data);
    void ShowRanking();
    std::chrono::system_clock::duration TimeLeft() const; // until the ranking on the screen is made anew
    void UpdateLeagueUI();

    Engine::Ref<ButtonTabManager> mTabs;
    Engine::Ref<LeaderboardScrollItemAdapter> mPlayers;
    std::array<Ranking, 4> mRankings;
    Tab mShown = Season;
};

} // namespace UI
} // namespace Ordova
