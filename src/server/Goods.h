#pragma once
#include "protocol/ChargeData.h"
#include "protocol/RewardData.h"
#include "protocol/ShopData.h"
#include "server/Catalogue.h"
#include "server/Visit.h"

// How things change hands: the same whoever gives them, a shop, a chest or a reward.
namespace OrdovaServer {

// More of what the player has: more pieces, more time, full charges. What he had nothing like before, he
// wears.
OrdovaService::ItemBuyData Give(Visit &visit, Account &account, const OrdovaService::ItemData &item);
void Give(Visit &visit, Account &account, const OrdovaService::ItemDetailData &reward);
bool IsOfUse(const Account &account, const OrdovaService::ItemDetailData &reward); // not what he has for good

size_t DrawOne(Visit &visit,
               const std::vector<int> &weights); // the place of one: likelier the greater its weight

// nullptr: none. Somebody may have a thing for a week and for good: these are two.
OrdovaService::UserItemData *FindOwned(Account &account, const OrdovaService::ItemData &item);
OrdovaService::UserItemData *FindCharged(Account &account, const OrdovaService::Guid &itemId);

// With what it costs this player: filling one up is cheaper than buying it.
OrdovaService::PurchasableItemData SaleEntry(const Ware &ware, const OrdovaService::UserItemData *owned);

// Takes what a match used up. What ran dry is filled up again if its owner chose so and can pay; or it is
// named.
OrdovaService::ChargeAmountResponse SpendCharges(Visit &visit, Account &account,
                                                 const std::map<OrdovaService::Guid, int> &spent);

} // namespace OrdovaServer
