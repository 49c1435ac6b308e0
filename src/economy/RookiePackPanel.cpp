#include "economy/RookiePackPanel.h"
#include "backend/OwnedItems.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "economy/ItemLook.h"
#include "engine/core/World.h"
#include "foundation/ui/RemotePictures.h"
#include "player_ui/StatManager.h"
#include "protocol/GameData.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void RookiePackPanel::OnCreate() {
    View.Claim->Clicked.Add(this, &RookiePackPanel::SendEquipRookieItemsRequest);
    DefaultHighlightedButton = View.Claim;
}

void RookiePackPanel::ShowPanel() {
    VantikPanel::ShowPanel();
    ShowPack(View, *mWebConnection);
}

void RookiePackPanel::HidePanel() {
    VantikPanel::HidePanel();
    if (!RookiePackSeen) ClaimPack(*mOwner, [](bool) {});
}

void RookiePackPanel::ShowPack(const Views::RookiePack &view, WebApiConnection &connection) {
    connection.SendPlayerState(PlayerState::RookiePackSeen);
    const auto &pack = connection.PlayerData->GameData->RookiePack;
    if (pack.empty()) return;
    const ItemData &gift = pack.front();
    ItemLook::LightStage(*view.Stage, gift.ItemRarity);
    StatManager({view.Power, view.Spin, view.Helper, view.Time}).UpdateItemStats(gift, StatStateType::Active);
    auto *pictures = view.Root->Object().Find<RemotePictures>();
    if (!pictures) pictures = &view.Root->Object().Add<RemotePictures>();
    pictures->Show(*view.Picture, HelperManager::GetImageUrl(gift.ImageName));
}

// It is given once.
void RookiePackPanel::ClaimPack(Engine::Component &owner, std::function<void(bool)> done) {
    const Engine::Ref<Engine::Component> asks = &owner;
    auto &connection = *owner.World().FindComponent<WebApiConnection>();
    connection.Post(Calls::GiveRookiePacks, asks, [asks, done](const auto &result) {
        if (!result.Succeeded()) return done(false);
        RookiePackSeen = true;
        asks->World().Get<OwnedItems>().SendGetUserItemsRequest(asks, [done] { done(true); });
    });
}

// Who couldn't claim it may press again.
void RookiePackPanel::SendEquipRookieItemsRequest() {
    mOwner->PlaySound(SoundType::Info, true);
    mOwner->EnableBlocker(*this);
    ClaimPack(*this, [this](bool isGiven) {
        mOwner->DisableBlocker(*this);
        isGiven ? Close() : mOwner->ShowErrorMessageBox();
    });
}

} // namespace UI
} // namespace Ordova
