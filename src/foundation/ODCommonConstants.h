#pragma once
#include "foundation/BackendTypes.h"

// Fixed values that client and backend share.
namespace Ordova::ODCommonConstants {
constexpr int MainVersion = 1, SubVersion = 37; // of the protocol, sent at login
constexpr int MinElo = 750, MaxElo = 2500;
constexpr PriceType PracticePrizeType = PriceType::Chip;
constexpr int PracticePrize = 25;
constexpr int ChargedItemMaxAmount = 50;
constexpr int16_t StarCountOneRank = 10;             // season stars that a rank takes
inline bool IsPushNotificationRewardClaimed = false; // that of the last one opened

// Items of the catalogue.
constexpr char DefaultCueStickName[] = "Hardwood";
constexpr char GiftChestItemId[] = "d8683a48-f1e6-48f6-8ebe-eceedc2a9ad8";
constexpr char FreeRanksForNextSeasonItemId[] = "BDC17573-FFD7-404E-BAF3-FB7ABF3FBA27";

// Names of offers.
constexpr char StarterPackOfferName[] = "Starter Pack";
constexpr char NonPayerChipsOfferName[] = "NonPayer Chips Offer";
constexpr char NonPayerGoldOfferName[] = "NonPayer Gold Offer";
constexpr char PayerChipsOfferName[] = "Payer Chip Offer";
constexpr char PayerGoldOfferName[] = "Payer Gold Offer";

// Keys of the backend's settings.
constexpr char TutorialShopDefinitionIdKey[] = "TutorialShopDefinitionId";
constexpr char LeagueUpdateSchedulerItemName[] = "LeagueUpdate";
} // namespace Ordova::ODCommonConstants
