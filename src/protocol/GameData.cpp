/*
 * Lists the fields of the prices and tables for the device. LastCameraSetting and TicketItem may
 * be absent, and BackEndTime is the clock's epoch until filled.
 */
#include "protocol/GameData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void GameData::List(Engine::RecordFields &fields) {
    using R = GameData;
    fields.Add<&R::LastCameraSetting, &R::PaymentItems, &R::Divisions, &R::TicketItem, &R::NumberOfPayments,
               &R::TotalSessionCount, &R::TotalSessionTimeInSeconds, &R::PayingUser, &R::BackEndTime,
               &R::VideoAdsData, &R::UserVideoAdsData, &R::SeasonRewards, &R::RankPrice, &R::RookiePack>();
}

} // namespace OrdovaService
