/*
 * Records which cue each player of a match uses and loads its model from the content host. Both
 * public methods end in Download, once for each side, which writes to PlayerData at once and adds
 * the model when it arrives. Answers may come late or out of order, so each is checked against the
 * cue recorded by then.
 */
#include "backend/EquippedItems.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "foundation/VantikAssetManager.h"
#include "protocol/MatchData.h"
#include "protocol/UserData.h"
#include <algorithm>

namespace Ordova {
using namespace OrdovaService;

// The result points into the user's own item list, so it holds only as long as that list is
// unchanged. Download copies the item for this reason.
static const UserItemData *CueOf(const std::shared_ptr<UserData> &user) {
    if (!user) return nullptr;
    const auto cue = std::ranges::find_if(user->UserItems, [](const UserItemData &item) {
        return item.Equipped && item.ItemData.ItemClass == ItemClassType::CueStick;
    });
    return cue == user->UserItems.end() ? nullptr : &*cue;
}

void EquippedItems::SetEquippedItems() {
    const auto &match = Object().Find<WebApiConnection>()->PlayerData->MatchData;
    if (match) UpdateEquippedCuestickModel(CueOf(match->User), CueOf(match->Opponent));
}

void EquippedItems::UpdateEquippedCuestickModel(const UserItemData *player, const UserItemData *opponent) {
    Download(&PlayerData::UserEquippedItemData, player);
    Download(&PlayerData::OpponentEquippedItemData, opponent);
}

void EquippedItems::Download(EquippedItemData PlayerData::*side, const UserItemData *cue) {
    auto &connection = *Object().Find<WebApiConnection>();
    EquippedItemData &equipped = (*connection.PlayerData).*side;
    // Clearing first keeps the previous cue's model from standing in while the new one loads.
    equipped = {};
    if (!cue) return;
    const auto asked = std::make_shared<const UserItemData>(*cue);
    equipped.EquippedCueStick = asked;
    auto *assets = Object().Find<VantikAssetManager>();
    if (!assets || connection.Config.ContentHost.empty()) return;
    const std::string address = HelperManager::GetCueModelUrl(cue->ItemData.ImageName);
    assets->DownloadAssetBundle(connection.Config.ContentHost + address, *this,
                                [&connection, side, asked](const Engine::ObjectTemplate &model) {
                                    EquippedItemData &now = (*connection.PlayerData).*side;
                                    // Compares pointers, not contents: each call makes a new copy,
                                    // so even the same cue asked for twice counts as two requests
                                    // and only the latest is used.
                                    if (now.EquippedCueStick == asked)
                                        now.EquippedCueStickModel = model; // else it was changed since
                                });
}

} // namespace Ordova
