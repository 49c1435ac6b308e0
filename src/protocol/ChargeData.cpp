/*
 * Lists the fields of what a match used up, of the answer to it, and of the switches for automatic
 * recharging. Both players' charges travel in one report, kept apart by P1 and P2.
 */
#include "protocol/ChargeData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void ChargeAmountRequest::List(Engine::RecordFields &fields) {
    using R = ChargeAmountRequest;
    fields.Add<&R::P1SpentItemCharges, &R::P2SpentItemCharges, &R::P1Id, &R::P2Id>();
}

// Nothing calls the base's static List by itself, so AddBase is needed to bring in the
// transaction's fields.
void ChargeAmountResponse::List(Engine::RecordFields &fields) {
    fields.AddBase<BaseTransactionResponse>();
    using R = ChargeAmountResponse;
    fields.Add<&R::P1ChargeFailedItems, &R::P1AutoRechargedItems, &R::P2ChargeFailedItems,
               &R::P2AutoRechargedItems>();
}

void UpdateAutoRechargeData::List(Engine::RecordFields &fields) {
    fields.Add<&UpdateAutoRechargeData::ItemId, &UpdateAutoRechargeData::IsAutoRecharge>();
}

void UpdateAutoRechargeRequest::List(Engine::RecordFields &fields) {
    fields.Add<&UpdateAutoRechargeRequest::UpdateAutoRechargeList>();
}

} // namespace OrdovaService
