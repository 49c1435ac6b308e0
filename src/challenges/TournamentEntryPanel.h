#pragma once
#include "challenges/Tournaments.h"
#include "foundation/ui/VantikPanel.h"
#include "views/Arenas.h"

namespace Ordova {
inline namespace UI {
class TournamentEntryScrollItemAdapter;

// The arenas of a discipline: what it costs to enter one, and what can be won there.
class TournamentEntryPanel : public VantikPanel {
public:
    Views::Arenas View;

    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override;
    Engine::Widget *FirstByKeys() const override;
    void OnFrame() override; // the dots follow the list

    void OnTournamentPlayButtonClicked(const Tournaments::Tier &tier);

protected:
    void SetLocalizations() override;

private:
    void CheckEntry(const Tournaments::Tier &tier); // can he pay for it?
    void UpdateBets();
    void OnToggleButtonPressed(int index); // one of the dots: brings its arena into sight
    void Enter(const Tournaments::Tier &tier);
    void SayWhatIsMissing(const Tournaments::Tier &tier);

    Engine::Ref<TournamentEntryScrollItemAdapter> mArenas;
    bool mIsRequestPending = false;
};

} // namespace UI
} // namespace Ordova
