#include "protocol/MiniGamesData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void LuckySpinItemData::List(Engine::RecordFields &fields) {
    using R = LuckySpinItemData;
    fields.Add<&R::ItemDetailData, &R::ViewIndex, &R::SpinIndex, &R::LuckSpinItemId, &R::Weight>();
}

void LuckySpinPackData::List(Engine::RecordFields &fields) {
    using R = LuckySpinPackData;
    fields.Add<&R::Items, &R::PriceAmount, &R::PriceType, &R::PackType, &R::Name, &R::LuckySpinPackId>();
}

void LuckySpinData::List(Engine::RecordFields &fields) {
    fields.Add<&LuckySpinData::LuckySpinPacks>();
}

void HighLowPacketStepData::List(Engine::RecordFields &fields) {
    fields.Add<&HighLowPacketStepData::Index, &HighLowPacketStepData::ItemDetailData>();
}

void HighLowPacketData::List(Engine::RecordFields &fields) {
    using R = HighLowPacketData;
    fields.Add<&R::Index, &R::EntryPriceType, &R::EntryPrice, &R::RenewPriceType, &R::RenewPrice,
               &R::HighLowPacketSteps>();
}

void HighLowData::List(Engine::RecordFields &fields) {
    fields.Add<&HighLowData::HighLowPackets, &HighLowData::CashOutInterval>();
}

void MiniGamesData::List(Engine::RecordFields &fields) {
    fields.Add<&MiniGamesData::LuckySpinData, &MiniGamesData::HighLowData>();
}

void LuckySpinRequest::List(Engine::RecordFields &fields) {
    fields.Add<&LuckySpinRequest::LuckySpinPackId, &LuckySpinRequest::isAdsRequest>();
}

void LuckySpinResponse::List(Engine::RecordFields &fields) {
    using R = LuckySpinResponse;
    fields.Add<&R::FinalGold, &R::FinalChips, &R::SpinItemId>();
}

void BeginHighLowGameRequest::List(Engine::RecordFields &fields) {
    fields.Add<&BeginHighLowGameRequest::PacketIndex, &BeginHighLowGameRequest::IsAdsRequest>();
}

void PlayHighLowGameRequest::List(Engine::RecordFields &fields) {
    fields.Add<&PlayHighLowGameRequest::Guess>();
}

void RenewHighLowGameRequest::List(Engine::RecordFields &fields) {
    fields.Add<&RenewHighLowGameRequest::PacketIndex>();
}

void HighLowGameResponse::List(Engine::RecordFields &fields) {
    using R = HighLowGameResponse;
    fields.Add<&R::BallId, &R::LastCompletedStepIndex, &R::FinalChips, &R::FinalGold, &R::GameState>();
}

} // namespace OrdovaService
