/*
 * Lists the fields of rewards and their claims. The inquiry brings a PlayerRewardId, and the claim
 * sends that id back.
 */
#include "protocol/ClaimedRewardData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

// A missing GoldBonus or ChipBonus differs from 0, while XpBonus is a plain number.
void PlayerVipBonusInquiryResponseModel::List(Engine::RecordFields &fields) {
    using R = PlayerVipBonusInquiryResponseModel;
    fields.Add<&R::PlayerRewardId, &R::RemainingToClaim, &R::XpBonus, &R::GoldBonus, &R::ChipBonus,
               &R::VipUntil>();
}

// Only the id is sent; the amounts stay out of the claim.
void PlayerClaimVipBonusRequestModel::List(Engine::RecordFields &fields) {
    fields.Add<&PlayerClaimVipBonusRequestModel::PlayerRewardId>();
}

void ClaimDailyVipBonusResponse::List(Engine::RecordFields &fields) {
    fields.AddBase<BaseTransactionResponse>();
    fields.Add<&ClaimDailyVipBonusResponse::FinalXp>();
}

void RewardResponse::List(Engine::RecordFields &fields) {
    fields.AddBase<BaseTransactionResponse>();
    fields.Add<&RewardResponse::RewardDetailData>();
}

} // namespace OrdovaService
