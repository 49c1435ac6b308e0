#pragma once
#include "foundation/ui/GuiPanel.h"
#include "match/Forward.h"
#include "views/MatchTarget.h"
#include "views/ScoreOffer.h"

namespace Ordova {
inline namespace UI {
class EnergyInfoPanel;

// In carom and three-cushion the players may agree to play on to a higher score, which costs both energy. A
// tap on the middle of the board opens this choice. The other player's offers are asked below the board.
class CaromMatchPanel : public GuiPanel {
public:
    Views::MatchTarget View;
    Engine::Ref<EnergyInfoPanel> EnergyInfo;

    void SetUp(IngameUIManager &interface);
    void InitCaromMatchOffers();     // the match is known
    bool CanRaise(int target) const; // there is a higher one
    void ShowPanel(bool isInputAffected) override;
    using GuiPanel::ShowPanel;

    void ShowOpponentsOffer(int score, int energyFee);
    // A raise that wasn't sent yet stays; but at one screen it isn't left to the other player.
    void BeginTurn(bool isMyTurn);
    void TurnPassed();                                 // or points were made: an offer holds for two of these
    int OfferedScore() const { return mOfferedScore; } // by the last offer of either player

private:
    struct Offer {
        int Score;
        Views::ScoreOffer Button;
        bool IsLocked;
    };
    int FeeFor(int score) const;
    void OnScoreOfferItemClicked(int score);
    void AnswerOpponent(bool accepted, int energyFee);

    Engine::Ref<IngameUIManager> mInterface;
    std::vector<Offer> mOffers;
    int mOfferedScore = 0;
    bool mIsMyTurn = false;
    int mTurnCount = 0;        // since the other player's offer
    bool mActiveOffer = false; // by him, not answered yet
};

} // namespace UI
} // namespace Ordova
