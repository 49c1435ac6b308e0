#pragma once
#include "protocol/ChargeData.h"
#include "protocol/RewardData.h"
#include "protocol/ShopData.h"
#include "server/Catalogue.h"
#include "server/Visit.h"

// How things change hands: the same whoever gives them, a shop, a chest or a reward.
namespace OrdovaServer {

// More of what the player has: more pieces, more time, full charges; of what he has for good there is no
// more. What he had nothing like before, he wears.
OrdovaService::ItemBuyData Give(Visit &visit, Account &account, const OrdovaService::ItemData &item);
void Give(Visit &visit, Account &account, const OrdovaService::ItemDetailData &reward);
// False: he has it for good, or can fill up its charges for little.
bool IsOfUse(const Account &account, const OrdovaService::ItemDetailData &reward);

struct TrackReward { // of a rank, or of so many stars
    int Step;
    OrdovaService::ItemDetailData &Reward;
    bool IsOfUse;
};
// What is of no use becomes chips: about as many as the rewards beside it on the track bring.
void PutInChips(const std::vector<TrackReward> &track);

size_t DrawOne(Visit &visit,
               const std::vector<int> &weights); // the place of one: likelier the greater its weight

// nullptr: none. A thing for a week and the same one for good are two.
OrdovaService::UserItemData *FindOwned(Account &account, const OrdovaService::ItemData &item);
OrdovaService::UserItemData *FindCharged(Account &account, const OrdovaService::Guid &itemId);

// With what it costs this player: filling one up is cheaper than buying it.
OrdovaService::PurchasableItemData SaleEntry(const Ware &ware, const OrdovaService::UserItemData *owned);

// Takes what a match used up. What ran dry is filled up again if its owner chose so and can pay; or it is
// named.
OrdovaService::ChargeAmountResponse SpendCharges(Visit &visit, Account &account,
                                                 const std::map<OrdovaService::Guid, int> &spent);

} // namespace OrdovaServer
