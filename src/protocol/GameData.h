#pragma once
#include "protocol/LeagueData.h"
#include "protocol/PaymentData.h"
#include "protocol/SeasonData.h"
#include "protocol/ShopData.h"
#include "protocol/VideoAdData.h"

namespace OrdovaService {

// Prices, products and tables, asked for after each login. The device keeps a copy for play without a
// connection.
struct GameData {
    std::optional<int> LastCameraSetting; // the aim camera that the player chose: 1 top, 2 focus
    std::vector<PaymentItemData> PaymentItems;
    std::vector<DivisionData> Divisions;
    std::optional<PurchasableItemData> TicketItem; // for challenges
    int NumberOfPayments = 0, TotalSessionCount = 0, TotalSessionTimeInSeconds = 0;
    bool PayingUser = false;
    DateTime BackEndTime; // now, by the backend's clock
    OrdovaService::VideoAdsData VideoAdsData;
    std::vector<OrdovaService::UserVideoAdsData> UserVideoAdsData;
    OrdovaService::SeasonRewards SeasonRewards;
    int RankPrice = 0;                // gold for one rank of the season
    std::vector<ItemData> RookiePack; // the welcome gift, the main thing first

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
