#pragma once
#include "challenges/ChallengeData.h"
#include "foundation/ui/VantikPanel.h"
#include "views/ChallengeCard.h"
#include "views/Challenges.h"

namespace Ordova {
inline namespace UI {
class InfoManager;
class TipsManager;

// The challenges that this game offers, each with what the player has won in it and the step to go on with.
class ChallengesPanel : public VantikPanel {
public:
    Views::Challenges View;
    UI::ChallengeData ChallengeData; // read once a lobby: also for the screens that this one leads to

    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override;
    void HidePanel() override;
    void OnHide() override;
    void ShowSample() override;

protected:
    void SetLocalizations() override;

private:
    void ReadChallengeData();
    void Offer(UI::ChallengeData data); // those of the games that there are
    void MakeCard(const ChallengeItemData &challenge);
    void SetChallengeButtons(); // what the player's record says

    std::vector<Views::ChallengeCard> mCards; // in the order of the challenges
    Engine::Ref<TipsManager> mTips;
    Engine::Ref<InfoManager> mInfo;
};

} // namespace UI
} // namespace Ordova
