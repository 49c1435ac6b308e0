/*
 * Wires the two game cards and their info buttons. A card goes to its game's panel, while an info
 * button builds the text of the odds at the moment of the click and shows it as a tip. Open tips
 * take the first Back, and hiding the panel closes them as well.
 */
#include "season/MinigamesPanel.h"
#include "backend/WebApiConnection.h"
#include "lobby/TipsManager.h"
#include "protocol/LoginData.h"
#include "season/MinigameOdds.h"

namespace Ordova {
inline namespace UI {

void MinigamesPanel::OnCreate() {
    mTips = TipsManager::Of(View);
    // Reads the player's record on every call, so a tip tells of the data as they are at the click
    // and not as they were at creation.
    const auto games = [this] { return mWebConnection->PlayerData->LoginData->MiniGamesData; };
    Offer(*View.HiLo, *View.InfoHiLo, Ordova::PanelType::HiLo,
          [games] { return MinigameOdds::TellOfHiLo(games().HighLowData); });
    Offer(*View.LuckySpin, *View.InfoLuckySpin, Ordova::PanelType::LuckySpin,
          [games] { return MinigameOdds::TellOfLuckySpin(games().LuckySpinData); });
    DefaultHighlightedButton = View.HiLo;
}

void MinigamesPanel::Offer(Engine::Button &card, Engine::Button &info, Ordova::PanelType game,
                           std::function<std::string()> tip) {
    const Engine::Ref<Engine::Component> self = this;
    card.Clicked.Add(self, [this, game] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        mOwner->GoToPanel(game);
    });
    info.Clicked.Add(self, [this, &info, tip = std::move(tip)] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        mTips->ShowTip(info, tip());
    });
}

void MinigamesPanel::HidePanel() { // Back closes what is on top
    mTips->IsOpen() ? mTips->CloseAll() : VantikPanel::HidePanel();
}
void MinigamesPanel::OnHide() {
    VantikPanel::OnHide();
    mTips->CloseAll();
}

} // namespace UI
} // namespace Ordova
