#pragma once
#include "protocol/RewardData.h"
#include "protocol/TransactionData.h"

// Rewards that are claimed by their id.
namespace OrdovaService {

struct PlayerVipBonusInquiryResponseModel { // the VIP's daily bonus
    Guid PlayerRewardId = NoGuid;
    std::optional<DateTime> RemainingToClaim; // from then on; none for who is no VIP
    int XpBonus = 0;
    std::optional<int> GoldBonus, ChipBonus;
    std::optional<DateTime> VipUntil; // for who is one

    static void List(Engine::RecordFields &fields);
};
struct PlayerClaimVipBonusRequestModel {
    Guid PlayerRewardId = NoGuid;

    static void List(Engine::RecordFields &fields);
};
struct ClaimDailyVipBonusResponse : StarTransactionResponse {
    int FinalXp = 0;

    static void List(Engine::RecordFields &fields);
};

struct RewardResponse : StarTransactionResponse { // for having followed a message
    ItemDetailData RewardDetailData;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
