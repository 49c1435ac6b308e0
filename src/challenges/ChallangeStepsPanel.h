#pragma once
#include "challenges/ChallengeData.h"
#include "challenges/ChallengeStanding.h"
#include "foundation/ui/VantikPanel.h"
#include "views/ChallengeSteps.h"

namespace Ordova {
inline namespace UI {
class ChallengeScrollItemAdapter;

// One challenge as a path of steps. A step that was never finished takes a ticket; without one this screen
// leads to tickets, and goes on to the step as soon as the player comes back with some.
class ChallangeStepsPanel : public VantikPanel {
public:
    Views::ChallengeSteps View;

    void SetChallenge(OrdovaService::ChallengeItemType type);     // before it is opened
    void SetNoTicketsLeft(OrdovaService::ChallengeItemType type); // the same; then it offers tickets
    const ChallengeItemData &Challenge() const;
    ChallengeStanding Standing() const;

    void EnterGameLogic(int stepIndex); // somebody chose it

    void OnCreate() override;
    void ShowPanel() override;
    void OnShown(bool visibleAtBackground) override;
    Engine::Widget *FirstByKeys() const override;
    void OnHide() override;
    void ShowSample() override;

protected:
    void SetLocalizations() override;

private:
    void SetSliderAndUI();
    void ShowTicketPrice();
    void EnterChallenge(int stepIndex);
    void NoTicketsLeft();
    void SayThatTicketsAreOnline();
    void SendBuyTicketRequest();
    void RememberStep(int stepIndex);
    void AwaitRememberedStep(); // enters it once he has tickets
    void EnterRememberedStep(); // if one waits, and the player has tickets now
    int TicketCount() const;

    OrdovaService::ChallengeItemType mChallengeItemType = OrdovaService::ChallengeItemType::Carom;
    bool mOffersTickets = false; // as soon as it is there
    Engine::Ref<ChallengeScrollItemAdapter> mSteps;
};

} // namespace UI
} // namespace Ordova
