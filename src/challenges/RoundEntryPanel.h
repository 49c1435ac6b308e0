#pragma once
#include "challenges/Tournaments.h"
#include "foundation/ui/VantikPanel.h"
#include "views/Rounds.h"

namespace Ordova {
inline namespace UI {
class RoundEntryScrollItemAdapter;

// The arena that the player is in: which round he plays next, what it brings, and the way out.
class RoundEntryPanel : public VantikPanel {
public:
    Views::Rounds View;

    void OnCreate() override;
    void ShowSample() override;
    void OnShown(bool visibleAtBackground) override;
    Engine::Widget *FirstByKeys() const override;

    void StartGame(); // looks for an opponent

protected:
    void SetLocalizations() override;

private:
    void Search();
    void OfferEnergy(); // a match takes one
    void UpdateRounds();
    void BetStepItem_SkipClicked(const Tournaments::Round &round);
    void QuitTournament(); // asks first
    void OnQuitTierResolved();
    void SetRequestPending(bool pending);
    GameType SelectedGameType() const;

    Engine::Ref<RoundEntryScrollItemAdapter> mRounds;
    bool mIsRequestPending = false;
};

} // namespace UI
} // namespace Ordova
