/*
 * Changes what an account owns: gives items and rewards, prices wares and uses up charges. Give
 * for a reward pays out its currencies and passes an item on to Give for items, which extends
 * something owned before it adds a new entry. FindOwned decides throughout what counts as the same
 * thing. The pointers it returns lead into the account's UserItems and must not be used after an
 * item has been added there.
 */
#include "server/Goods.h"
#include "server/Levels.h"
#include "server/Season.h"
#include "server/Trophies.h"
#include "server/World.h"
#include <algorithm>
#include <numeric>

namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::PriceType;

// ---- What somebody has ----

UserItemData *FindOwned(Account &account, const ItemData &item) {
    const auto found = std::ranges::find_if(account.User.UserItems,
                                            [&](const UserItemData &owned) { return owned.Equals(item); });
    return found == account.User.UserItems.end() ? nullptr : &*found;
}
UserItemData *FindCharged(Account &account, const Guid &itemId) {
    // Only the id and the kind are filled in, so this relies on Equals needing nothing else of the
    // item.
    ItemData item;
    item.ItemId = itemId;
    item.ItemType.ShopItemType = ShopItemType::Charged;
    return FindOwned(account, item);
}

// A reward without an item is always of use. One with an item is useless only if the same id is
// already there as something owned once.
bool IsOfUse(const Account &account, const ItemDetailData &reward) {
    return !reward.ItemData || std::ranges::none_of(account.User.UserItems, [&](const UserItemData &owned) {
        return owned.ItemData.ItemId == reward.ItemData->ItemId && IsOwnedOnce(owned.ItemData);
    });
}

void PutInChips(const std::vector<TrackReward> &track) {
    // Collected before anything is replaced, so chips put in below don't count as neighbours for
    // later steps.
    std::map<int, int> chips; // by step
    for (const auto &[step, reward, isOfUse] : track)
        if (reward.ChipAmount) chips[step] = reward.ChipAmount;
    if (chips.empty()) return;
    for (const auto &[step, reward, isOfUse] : track) {
        if (isOfUse) continue;
        // Neither neighbour is the step itself. With 100 chips at step 1 and 300 at step 3, a
        // useless reward at step 2 becomes 200; at step 4 it has only the 300 below it and becomes
        // 300.
        const auto own = chips.lower_bound(step), next = chips.upper_bound(step);
        const int below = own == chips.begin() ? 0 : std::prev(own)->second;
        const int above = next == chips.end() ? 0 : next->second;
        const int beside = below && above ? (below + above) / 2 : below + above;
        // If there are no chips below or above, the map holds just this step, so own is valid
        // here. The whole reward is overwritten, through the reference, in the caller's track.
        reward = {.ChipAmount = beside ? beside : own->second};
    }
}

// ---- Giving ----

static void Add(UserItemData &owned, const ItemTypeData &more, DateTime now) {
    switch (more.ShopItemType) {
    case ShopItemType::Numerable: owned.Amount += more.ItemValue; break;
    // Charges are filled up to the size of the owned item, not added to what is left.
    case ShopItemType::Charged: owned.Amount = owned.ItemData.ItemType.ItemValue; break;
    case ShopItemType::Periodic:
        // Time is added to the later of now and the old end. With 3 days left, 7 more make 10; if
        // it ran out 2 days ago, they make 7 from now.
        owned.ExpireTime =
            std::max(owned.ExpireTime.value_or(now), now) + std::chrono::seconds(more.ItemDuration);
        break;
    default: break;
    }
}

// A thing for good takes the place of the same thing for a while, whichever comes first.
static UserItemData *MergeWithOther(Account &account, const ItemData &item) {
    using enum ShopItemType;
    ItemData other = item;
    const bool isForGood = item.ItemType.ShopItemType == Permanent;
    if (!isForGood && item.ItemType.ShopItemType != Periodic) return nullptr;
    other.ItemType.ShopItemType = isForGood ? Periodic : Permanent;
    UserItemData *owned = FindOwned(account, other);
    // Overwritten in place, so the item stays worn if it was. The other way round, a thing for a
    // while changes nothing about the one owned for good.
    if (owned && isForGood) *owned = {item, {}, 1, owned->Equipped, {}};
    return owned;
}

ItemBuyData Give(Visit &visit, Account &account, const ItemData &item) {
    UserItemData *owned = FindOwned(account, item);
    ItemBuyData given;
    if (owned)
        Add(*owned, item.ItemType, visit.Now());
    else
        owned = MergeWithOther(account, item);
    given.Extended = owned != nullptr;
    if (!owned) {
        // Asked before the item is added, or it would find itself and never be the first of its
        // class.
        const bool isFirst = std::ranges::none_of(account.User.UserItems, [&](const UserItemData &other) {
            return other.ItemData.ItemClass == item.ItemClass;
        });
        owned = &account.User.UserItems.emplace_back(Owned(item, visit.Now()));
        owned->Equipped = isFirst && item.IsEquipable();
    }
    given.ItemId = item.ItemId;
    given.Name = item.Name;
    given.Description = item.Description;
    given.ExpireTime = owned->ExpireTime;
    given.Equipped = owned->Equipped;
    given.ItemClassType = item.ItemClass;
    given.AutoCharge = owned->AutoRecharge;
    // The amount just given, not the total now owned.
    if (item.ItemType.ShopItemType == ShopItemType::Numerable) given.Amount = item.ItemType.ItemValue;
    if (item.ItemType.ShopItemType == ShopItemType::Charged) given.MaxAmount = item.ItemType.ItemValue;
    return given;
}

void Give(Visit &visit, Account &account, const ItemDetailData &reward) {
    account.Gain(PriceType::Chip, reward.ChipAmount);
    account.Gain(PriceType::Gold, reward.GoldAmount);
    GainStars(visit, account, reward.StarAmount);
    if (reward.XPAmount) GainXP(visit, account, reward.XPAmount);
    if (reward.TrophyItemData) GiveTrophy(visit, account, reward.TrophyItemData->TrophyType);
    // An item that KeepForNextSeason takes is not given now as well.
    if (reward.ItemData && !KeepForNextSeason(visit, account, *reward.ItemData))
        Give(visit, account, *reward.ItemData);
}

size_t DrawOne(Visit &visit, const std::vector<int> &weights) {
    const int sum = std::accumulate(weights.begin(), weights.end(), 0);
    // Weights 5, 3, 2 add up to 10. A drawn 6 is not below 5, so 1 is left over, which is below 3:
    // place 1. If the weights are empty or all zero nothing is drawn and the answer is 0, so a
    // caller must not index an empty list with it.
    int drawn = sum ? visit.TheWorld().Draw(sum) : 0;
    size_t place = 0;
    while (place + 1 < weights.size() && drawn >= weights[place]) drawn -= weights[place++];
    return sum ? place : 0;
}

// ---- Selling ----

PurchasableItemData SaleEntry(const Ware &ware, const UserItemData *owned) {
    PurchasableItemData entry;
    // The owned copy goes before the catalogue's, so kind and size are those the player really
    // has.
    entry.ItemData = owned ? owned->ItemData : ware.Item;
    entry.ItemType = entry.ItemData.ItemType;
    entry.IsRecharge = owned && entry.ItemType.ShopItemType == ShopItemType::Charged;
    entry.ChipPrice = entry.IsRecharge ? ware.ChipRecharge : ware.ChipPrice;
    entry.GoldPrice = entry.IsRecharge ? ware.GoldRecharge : ware.GoldPrice;
    if (!owned) return entry;
    entry.Owned = true;
    entry.CurrentAmount = owned->Amount;
    entry.ExpirationDate = owned->ExpireTime;
    entry.IsAutoRecharge = owned->AutoRecharge.has_value();
    return entry;
}

static bool RechargeByItself(Visit &visit, Account &account, UserItemData &owned,
                             std::vector<RechargedItemInformation> &recharged) {
    const Ware *ware = visit.TheWorld().Catalogue.FindWare(owned.ItemData.ItemId);
    if (!ware || !owned.AutoRecharge) return false;
    const PriceType currency = *owned.AutoRecharge == PriceType::Gold ? PriceType::Gold : PriceType::Chip;
    const bool isGold = currency == PriceType::Gold;
    const int price = isGold ? ware->GoldRecharge : ware->ChipRecharge;
    // A recharge price of zero or less means that it can't be filled up by itself in this
    // currency, not that it is free.
    if (price <= 0 || (isGold ? account.User.Gold : account.User.Chips) < price) return false;
    account.Pay(currency, price);
    owned.Amount = owned.ItemData.ItemType.ItemValue;
    recharged.push_back({owned.ItemData.ItemId, owned.ItemData.Description, currency, price});
    return true;
}

ChargeAmountResponse SpendCharges(Visit &visit, Account &account, const std::map<Guid, int> &spent) {
    ChargeAmountResponse answer;
    for (const auto &[itemId, count] : spent) {
        UserItemData *owned = FindCharged(account, itemId);
        if (!owned || count < 1) continue;
        // Never below zero: 2 left and 5 used make 0.
        owned->Amount = std::max(owned->Amount - count, 0);
        if (!owned->Amount && !RechargeByItself(visit, account, *owned, answer.P1AutoRechargedItems))
            answer.P1ChargeFailedItems.push_back(itemId);
    }
    // Read after the loop, so the balances include what the recharges cost.
    static_cast<BaseTransactionResponse &>(answer) = account.Balances();
    return answer;
}

} // namespace OrdovaServer
