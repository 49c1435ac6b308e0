#pragma once
#include "foundation/BackendTypes.h"
#include "foundation/ui/GuiPanel.h"
#include "match/Forward.h"
#include "views/Result.h"

namespace Ordova {
inline namespace UI {

// What a match brought this device's player.
struct MatchResultPanelData {
    bool IsWon = false;
    bool IsConceded = false;                          // the loser gave up
    bool IsPlayedToTheEnd = true;                     // else the loser left
    int ThisPlayerScore = 0, OtherPlayerScore = 0;    // matches won in a row of matches against this opponent
    std::vector<std::pair<std::string, int>> Rewards; // text key and amount
    double PreviousElo = 0, CurrentElo = 0;
    int PreviousExperience = 0, CurrentExperience = 0;
    int ExperienceBoost = 0; // percent, by what he has: the experience holds it

    bool HasGains() const {
        return !Rewards.empty() || CurrentElo != PreviousElo || CurrentExperience != PreviousExperience;
    }
    int Total() const { // of the rewards
        int total = 0;
        for (const auto &[key, amount] : Rewards) total += amount;
        return total;
    }
};

// The last screen of a match: who won, how often so far, what it brought; another match or back to the lobby.
class MatchResultPanel : public GuiPanel {
public:
    Views::Result View;

    void SetUp(IngameUIManager &interface);
    using GuiPanel::ShowPanel;
    void ShowPanel(const MatchResultPanelData &result);
    void ShowOpponentRematchRequest();
    void EndRematches(const std::string &why); // nobody is there to play again; may come before the result
    void BackInput() override {}               // there is no way back into the match

protected:
    void ShowHideAnimation_ShowAnimationCompleted() override;

private:
    void OnRematchButtonClicked();
    void HideRematchButton();
    void ShowBesideRematch(const std::string &text);
    void ShowHeader();
    void ShowPlayers();
    void ShowLights(); // green for who won, red for who lost
    void Celebrate();  // or mourn
    void OnLobbyButtonClicked();
    void AddReward(const std::string &key, int amount);
    std::string Lead() const; // how it came; empty if the title says all
    void UpdateRewards();
    void OfferVideo(); // that doubles what was won, or wins a part of a lost arena's fee back
    void OnFreeVideoClickedButton(VideoAdType type, int chips);
    void ShowGains(double share); // 0 before the match, 1 after it
    void ShowDivision(int id);

    Engine::Ref<IngameUIManager> mInterface;
    Engine::Ref<V2VantikGameManager> mGameManager;
    MatchResultPanelData mResult;
    int mVideoChips = 0;             // that a video brought, on top of the rewards
    int mDivision = 0;               // whose badge this player's card shows; 0: none yet
    bool mHasEndedRematches = false; // the opponent or the line is gone
};

} // namespace UI
} // namespace Ordova
