#pragma once
#include "protocol/ItemData.h"
#include "protocol/TransactionData.h"
#include "protocol/live/RechargedItemInformation.h"
#include <map>
#include <vector>

// Charges of items that a match uses up.
namespace OrdovaService {

// Reports what this player, as player 1, has used up. It is also stored until it was answered.
struct ChargeAmountRequest {
    std::map<Guid, int> P1SpentItemCharges, P2SpentItemCharges; // by item
    std::string P1Id, P2Id;

    static void List(Engine::RecordFields &fields);
};
struct ChargeAmountResponse : BaseTransactionResponse {
    std::vector<Guid> P1ChargeFailedItems; // nothing was left of these
    std::vector<RechargedItemInformation> P1AutoRechargedItems;
    std::vector<Guid> P2ChargeFailedItems;
    std::vector<RechargedItemInformation> P2AutoRechargedItems;

    static void List(Engine::RecordFields &fields);
};

struct UpdateAutoRechargeData {
    Guid ItemId = NoGuid;
    std::optional<Ordova::PriceType> IsAutoRecharge; // the currency that pays; none switches it off

    static void List(Engine::RecordFields &fields);
};
struct UpdateAutoRechargeRequest {
    std::vector<UpdateAutoRechargeData> UpdateAutoRechargeList;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
