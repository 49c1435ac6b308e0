#pragma once
#include "backend/RootService.h"
#include "engine/core/Event.h"
#include "protocol/ItemData.h"
#include <functional>

namespace Ordova {
class WebApiConnection;

// Keeps what the player owns and wears (UserData::UserItems) in step with the backend.
class OwnedItems : public RootService<OwnedItems> {
public:
    bool IsInventoryDirty = false; // he may own more or less by now: the next match asks before it begins
    Engine::Event<> Changed;       // the list, or what he wears of it
    Engine::Event<> Refused;       // he can't wear what he chose: it was taken back

    // Fetches the list anew, then calls done, unless the owner is gone. When that fails, the last known list
    // stays until his record comes, which is asked for then; without a connection, it just stays.
    void SendGetUserItemsRequest(Engine::Ref<Engine::Component> owner, std::function<void()> done = {});

    OrdovaService::UserItemData *Find(const OrdovaService::ItemData &item) const; // nullptr: he has none
    // He wears one of each class. Counts at once, and is taken back when the backend refuses. Items that he
    // doesn't own are left alone.
    void EquipItem(const OrdovaService::ItemData &itemData);
    void UnequipItem(const OrdovaService::ItemData &itemData);

private:
    WebApiConnection &Connection() const;
    void SendEquipItemRequest(const OrdovaService::ItemData &itemData, bool equip);
    std::optional<OrdovaService::ItemData> Worn(OrdovaService::ItemClassType kind) const;
    void Wear(OrdovaService::ItemClassType kind, const std::optional<OrdovaService::ItemData> &chosen);

    int mLastAsked = 0, mLastAnswered = 0; // questions for the list, as they were counted
};

} // namespace Ordova
