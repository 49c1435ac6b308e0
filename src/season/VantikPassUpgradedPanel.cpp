/*
 * Plays a short celebration in which the pass picture turns and grows into place, then closes by
 * itself and leads on to the rewards. Celebrate has to come before opening, because it hands the
 * purchase to that next panel and keeps nothing here. Lobby music is silenced in ShowPanel and
 * comes back in OnHide.
 */
#include "season/VantikPassUpgradedPanel.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "engine/ui/Tween.h"
#include "foundation/SettingsManager.h"
#include "foundation/ui/RemotePictures.h"
#include "foundation/ui/UIAnimation.h"
#include "lobby/LobbyManager.h"
#include "season/PurchaseRankAndRewardPanel.h"
#include <algorithm>
#include <cmath>

namespace Ordova {
inline namespace UI {

// The card arrives after 0.9 seconds and then rests for another 1.7 before the panel closes.
static constexpr double TurningIn = 0.9, Length = 2.6; // seconds
static constexpr char Playing[] = "playing";

void VantikPassUpgradedPanel::OnCreate() {
    HidesTopBar = true;
    UIAnimation::TurnSlowly(View.Rays->Object());
    gameObject().Add<RemotePictures>().ShowAlways(*View.PassPicture,
                                                  HelperManager::GetOfferUrl("VantikPass"));
}

void VantikPassUpgradedPanel::Celebrate(OrdovaService::ItemOfferType offerType, int rankBefore) {
    mOwner->Find<PurchaseRankAndRewardPanel>()->SetVantikPassUpgradeOfferSettings(offerType, rankBefore);
}

void VantikPassUpgradedPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    auto &lobby = World().Get<LobbyManager>();
    // Kept until OnHide, so that it lifts the silence only if this panel imposed it, even if the
    // volume changes meanwhile.
    mIsMusicOff = mWebConnection->SettingsManager->MusicVolume() <= 0;
    if (!mIsMusicOff) lobby.LobbyBackgroundMusicSetSilence(true);
    lobby.PlaySound(SoundType::LevelUp, true);
    // Sets the starting pose first, so the card isn't seen at full size before the movement
    // begins.
    ShowCard(0);
    Engine::Tween::Run(*this, TurningIn, [this](double t) { ShowCard(t); }, {}, Engine::Ease::Back);
    After(Length, [this] { Close(); }, Playing);
}

// At 0 the card is turned by 160 degrees at 0.3 of its size, at 0.5 by 80 degrees at 0.65, and at
// 1 it is upright and full.
void VantikPassUpgradedPanel::ShowCard(double share) {
    constexpr double turn = 160, smallest = 0.3; // degrees, share of its size
    Engine::Transform &card = View.PassPicture->Object().Transform;
    card.LocalRotation = Engine::AngleAxis(turn * (1 - share), {0, 0, 1});
    card.LocalScale = Engine::Vector3(smallest + (1 - smallest) * share);
    // Rays and title stay invisible up to half the way and are half visible at 0.75. The clamp
    // also holds if the easing overshoots 1.
    View.Rays->Alpha = View.Title->Alpha = std::clamp(2 * share - 1, 0., 1.); // once it is nearly there
}

void VantikPassUpgradedPanel::OnHide() {
    VantikPanel::OnHide();
    // The panel may be hidden before its time is up, and the timer must not close it later.
    Stop(Playing);
    auto &lobby = World().Get<LobbyManager>();
    if (!mIsMusicOff) lobby.LobbyBackgroundMusicSetSilence(false);
    mOwner->GoToPanel(Ordova::PanelType::VantikPassPurchaseRankAndRewardPanel);
}

} // namespace UI
} // namespace Ordova
