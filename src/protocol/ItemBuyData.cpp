/*
 * Lists the fields of an item after a purchase; a missing Amount or MaxAmount isn't the same as
 * zero.
 */
#include "protocol/ItemBuyData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void ItemBuyData::List(Engine::RecordFields &fields) {
    using R = ItemBuyData;
    fields.Add<&R::ItemId, &R::Name, &R::Description, &R::ExpireTime, &R::Equipped, &R::Extended, &R::Amount,
               &R::ItemClassType, &R::MaxAmount, &R::AutoCharge>();
}

} // namespace OrdovaService
