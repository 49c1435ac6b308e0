#pragma once
#include "foundation/ui/PopupPanel.h"
#include "player_ui/StatManager.h"
#include "protocol/MatchRequest.h"
#include "views/Opponent.h"

namespace Ordova {
inline namespace UI {

// Looks for an opponent as soon as it opens, shows who it is, and counts down to the match. Once somebody was
// found there is no way back.
class FindingOpponentPanel : public PopupPanel<Views::Opponent> {
public:
    static constexpr int CountDownStartValue = 5;

    void OnCreate() override;
    void SetArena(Engine::PicturePtr picture); // before it opens
    void ShowSample() override;
    void ShowPanel() override;
    void OnShown(bool visibleAtBackground) override;
    void HidePanel() override; // Back leaves the queue first
    void OnHide() override;
    void OnFrame() override;

    void QuitGameRequest();        // leaves the queue
    double SearchedInVain() const; // seconds; 0 once somebody was found

private:
    void ShowSearch();
    void LoadUserData();
    void ShowOpponent(const OrdovaService::UserData &opponent);
    void CountDown(std::function<void()> done);
    void CountDownAI(OrdovaService::MatchResponse response); // nobody came
    void Leave();

    StatManager mStatManager;
    double mSince = 0; // moment of real time at which the search began
    bool mIsSearching = false, mIsFound = false, mMayClose = false;
};

} // namespace UI
} // namespace Ordova
