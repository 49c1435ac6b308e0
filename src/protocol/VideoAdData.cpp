#include "protocol/VideoAdData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void VideoAdData::List(Engine::RecordFields &fields) {
    using R = VideoAdData;
    fields.Add<&R::Type, &R::DailyLimit, &R::Cooldown, &R::Value>();
}

void VideoAdsData::List(Engine::RecordFields &fields) {
    fields.Add<&VideoAdsData::VideoAds>();
}

void UserVideoAdsData::List(Engine::RecordFields &fields) {
    using R = UserVideoAdsData;
    fields.Add<&R::AdType, &R::VideoAdLimitType, &R::CountRemaining, &R::CoolsDownAt>();
}

void VideoAdRequest::List(Engine::RecordFields &fields) {
    fields.Add<&VideoAdRequest::Type, &VideoAdRequest::ItemId>();
}

void VideoAdResponse::List(Engine::RecordFields &fields) {
    fields.AddBase<BaseTransactionResponse>();
    fields.Add<&VideoAdResponse::Type, &VideoAdResponse::UserVideoAdsData>();
}

void VideoAdRechargeInfoRequest::List(Engine::RecordFields &fields) {
    fields.Add<&VideoAdRechargeInfoRequest::ItemIds>();
}

void VideoAdRechargeInfoResponse::List(Engine::RecordFields &fields) {
    fields.Add<&VideoAdRechargeInfoResponse::RechargeAmounts>();
}

} // namespace OrdovaService
