#include "economy/RookiePackPanel.h"
#include "backend/HelperManager.h"
#include "backend/OwnedItems.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/UserData.h"
#include "economy/ItemLook.h"
#include "economy/StatManager.h"
#include "engine/core/World.h"
#include "foundation/ui/RemotePictures.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void RookiePackPanel::OnCreate() {
    gameObject().Add<RemotePictures>();
    View.Claim->Clicked.Add(this, &RookiePackPanel::SendEquipRookieItemsRequest);
    DefaultHighlightedButton = View.Claim;
}

void RookiePackPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    mWebConnection->SendPlayerState(PlayerState::RookiePackSeen);
    ItemData cue; // the pack's main thing
    cue.Power = cue.Spin = 40;
    cue.Helper = 50;
    cue.Time = 30;
    ItemLook::LightStage(*View.Stage, ItemRarityType::Uncommon);
    StatManager({View.Power, View.Spin, View.Helper, View.Time}).UpdateItemStats(cue, StatStateType::Active);
    gameObject().Find<RemotePictures>()->Show(*View.Picture, mWebConnection->Config.ContentHost +
                                                                 "images/offers/StarterPack.png");
}

// Who couldn't claim it may press again: it is given once.
void RookiePackPanel::SendEquipRookieItemsRequest() {
    mOwner->PlaySound(SoundType::Info, true);
    mOwner->EnableBlocker(*this);
    mWebConnection->Post(Calls::GiveRookiePacks, this, [this](const auto &result) {
        mOwner->DisableBlocker(*this);
        if (!result.Succeeded()) return mOwner->ShowErrorMessageBox();
        RookiePackSeen = true;
        World().Get<OwnedItems>().SendGetUserItemsRequest(this, [this] { mOwner->Back(); });
    });
}

} // namespace UI
} // namespace Ordova
