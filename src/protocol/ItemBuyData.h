#pragma once
#include "protocol/ItemData.h"
#include "protocol/TransactionData.h"

namespace OrdovaService {

struct ItemBuyData { // an item that a purchase gave or changed
    Guid ItemId = NoGuid;
    std::string Name;
    std::string Description; // text key
    std::optional<DateTime> ExpireTime;
    bool Equipped = false;
    bool Extended = false;     // the player had it: it was recharged, or lasts longer now
    std::optional<int> Amount; // pieces that were added
    OrdovaService::ItemClassType ItemClassType = OrdovaService::ItemClassType::CueStick;
    std::optional<int> MaxAmount; // full charges of a Charged one
    std::optional<Ordova::PriceType> AutoCharge;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
