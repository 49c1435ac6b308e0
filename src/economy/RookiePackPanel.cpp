#include "economy/RookiePackPanel.h"
#include "backend/OwnedItems.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "economy/ItemLook.h"
#include "engine/core/World.h"
#include "engine/storage/PreferenceStore.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/PlayerPrefConstants.h"
#include "foundation/ui/RemotePictures.h"
#include "player_ui/StatManager.h"
#include "protocol/GameData.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void RookiePackPanel::OnCreate() {
    HidesTopBar = true;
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

// Of backends that don't say what they give.
static ItemData UsualGift() {
    ItemData cue;
    cue.ImageName = "Tervane";
    cue.ItemRarity = ItemRarityType::Uncommon;
    cue.Power = 40, cue.Spin = 30, cue.Helper = 40, cue.Time = 20;
    return cue;
}

static std::string DueKey(const WebApiConnection &connection) {
    return PlayerPrefConstants::PREFS_ROOKIE_PACK_DUE + ("_" + connection.PlayerData->UserData->UserId);
}
bool RookiePackPanel::IsDue(const WebApiConnection &connection) {
    return connection.World().Get<Engine::PreferenceStore>().Bool(DueKey(connection));
}

void RookiePackPanel::ShowPack(const Views::RookiePack &view, WebApiConnection &connection) {
    connection.SendPlayerState(PlayerState::RookiePackSeen);
    auto &store = connection.World().Get<Engine::PreferenceStore>();
    store.SetBool(DueKey(connection), true);
    store.Save();
    const auto &pack = connection.PlayerData->GameData->RookiePack;
    const ItemData gift = pack.empty() ? UsualGift() : pack.front();
    ItemLook::LightStage(*view.Stage, gift.ItemRarity);
    StatManager({view.Power, view.Spin, view.Helper, view.Time}).UpdateItemStats(gift, StatStateType::Active);
    auto *pictures = view.Root->Object().Find<RemotePictures>();
    if (!pictures) pictures = &view.Root->Object().Add<RemotePictures>();
    pictures->Show(*view.Picture, HelperManager::GetImageUrl(gift.ImageName),
                   connection.World().Get<Engine::LayoutLibrary>().Pictures.Read("gift.png"));
}

// It is given once.
void RookiePackPanel::ClaimPack(Engine::Component &owner, std::function<void(bool)> done) {
    const Engine::Ref<Engine::Component> asks = &owner;
    auto &connection = *owner.World().FindComponent<WebApiConnection>();
    connection.Post(Calls::GiveRookiePacks, asks, [asks, done, due = DueKey(connection)](const auto &result) {
        if (result.Status != ResponseCode::Fail) {
            auto &store = asks->World().template Get<Engine::PreferenceStore>();
            store.Delete(due);
            store.Save();
        }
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
