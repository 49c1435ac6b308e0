#include "backend/OwnedItems.h"
#include "backend/WebApiConnection.h"
#include "foundation/Logger.h"
#include "protocol/ShopData.h"
#include "protocol/UserData.h"

namespace Ordova {
using namespace OrdovaService;

WebApiConnection &OwnedItems::Connection() const {
    return *gameObject().Find<WebApiConnection>();
}

void OwnedItems::SendGetUserItemsRequest(Engine::Ref<Engine::Component> owner, std::function<void()> done) {
    const auto end = [owner, done = std::move(done)] {
        if (owner && done) done();
    };
    if (WebApiConnection::IsOfflineModeEnabled) return end();
    Connection().Post(Calls::GetUserItemData, this, [this, end, question = ++mLastAsked](const auto &result) {
        if (question < mLastAnswered) return end(); // a newer list has come before it
        if (result.HasData) {
            mLastAnswered = question;
            IsInventoryDirty = false;
            std::vector<UserItemData> items = result.Data;
            Connection().ShiftExpireTimes(items);
            Connection().PlayerData->UserData->UserItems = std::move(items);
            Changed();
        } else {
            Logger::LogWarning("GetUserItemResponse failed.");
            World().Get<RequestPipeline>().OnDoubt(); // he may have bought or won something
        }
        end();
    });
}

UserItemData *OwnedItems::Find(const ItemData &item) const {
    for (UserItemData &owned : Connection().PlayerData->UserData->UserItems)
        if (owned.Equals(item)) return &owned;
    return nullptr;
}

void OwnedItems::EquipItem(const ItemData &itemData) {
    SendEquipItemRequest(itemData, true);
}
void OwnedItems::UnequipItem(const ItemData &itemData) {
    SendEquipItemRequest(itemData, false);
}

void OwnedItems::SendEquipItemRequest(const ItemData &itemData, bool equip) {
    const UserItemData *item = Find(itemData);
    if (!item || item->Equipped == equip) return;
    const std::optional<ItemData> before = Worn(itemData.ItemClass);
    Wear(itemData.ItemClass, equip ? std::optional(itemData) : std::nullopt);
    if (WebApiConnection::IsOfflineModeEnabled) return;
    EquipItemRequest request;
    request.ItemData = itemData;
    request.Equip = equip;
    Connection().Post(Calls::EquipItem, request, this, [this, before, itemData, equip](const auto &result) {
        if (result.Succeeded() && (!result.HasData || result.Data.IsEquipped == equip)) {
            const UserItemData *former = equip && before ? Find(*before) : nullptr;
            if (former && !former->Equipped) Connection().Post(Calls::EquipItem, {*before, false});
            return;
        }
        const UserItemData *item = Find(itemData);
        if (item && item->Equipped == equip) Wear(itemData.ItemClass, before);
        Refused();
    });
}

std::optional<ItemData> OwnedItems::Worn(ItemClassType kind) const {
    for (const UserItemData &item : Connection().PlayerData->UserData->UserItems)
        if (item.Equipped && item.ItemData.ItemClass == kind) return item.ItemData;
    return {};
}
void OwnedItems::Wear(ItemClassType kind, const std::optional<ItemData> &chosen) {
    for (UserItemData &item : Connection().PlayerData->UserData->UserItems)
        if (item.ItemData.ItemClass == kind) item.Equipped = chosen && item.Equals(*chosen);
    Changed();
}

} // namespace Ordova
