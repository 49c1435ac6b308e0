#pragma once
#include "foundation/MatchKinds.h"
#include "foundation/ui/PopupPanel.h"
#include "views/AppPromotion.h"

namespace Ordova {
struct SiblingGame;
inline namespace UI {

// Presents another game of this house, and opens its page in the store. Nothing opens it by itself:
// LobbyManager::GoToAppPromotionPanel does.
class AppPromotionPopupPanel : public PopupPanel<Views::AppPromotion> {
public:
    void OnCreate() override;
    void ShowPanel() override;
    void ShowSample() override;
    void SetGameType(GameType gameType) {
        mGameType = gameType;
    } // before it opens: a discipline of that game

private:
    void UpdateUI();
    void OnPlayButtonClicked();
    const SiblingGame *Sibling() const; // nullptr: none has this discipline

    GameType mGameType = GameType::EightBall;
};

} // namespace UI
} // namespace Ordova
