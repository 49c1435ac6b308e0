/*
 * Keeps a player's account in order: balances, his own calendar days, items owned for a while, VIP
 * and energy. BringUpToDate applies what time has changed, and its order matters: items taken too
 * early come back, expired ones go, VIP is settled, and energy comes last because its capacity
 * depends on VIP. Payments are refused by throwing Refused before the balance is touched.
 * AsOthersSee makes the reduced copy that other players get.
 */
#include "server/Account.h"
#include "protocol/RewardData.h"
#include "server/Visit.h"
#include <algorithm>

namespace OrdovaServer {
using Ordova::PriceType;
using OrdovaService::ResponseCode;

constexpr auto EnergyInterval = std::chrono::minutes(30); // one comes at each exact half hour

// Returns a reference, so Pay and Gain change the account itself. Any other currency is refused.
static int64_t &Balance(Account &account, PriceType currency) {
    if (currency == PriceType::Chip) return account.User.Chips;
    if (currency == PriceType::Gold) return account.User.Gold;
    throw Refused{ResponseCode::NotAllowed};
}
void Account::Pay(PriceType currency, int64_t price) {
    int64_t &balance = Balance(*this, currency);
    // Subtracting a negative price would add to the balance.
    if (price < 0) throw Refused{ResponseCode::NotAllowed};
    if (balance < price)
        throw Refused{currency == PriceType::Gold ? ResponseCode::InsufficientGold
                                                  : ResponseCode::InsufficientChip};
    balance -= price;
}
void Account::Gain(PriceType currency, int64_t amount) {
    Balance(*this, currency) += amount;
}

OrdovaService::BaseTransactionResponse Account::Balances() const {
    return {User.Chips, User.Gold, User.UserSeasonProgressData.TotalStarsGained};
}

// The time is moved to his clock before it is cut to a day: 22:30 UTC at +3 is 01:30 of the next
// day.
std::chrono::sys_days Account::DayOf(DateTime time) const {
    return std::chrono::floor<std::chrono::days>(time + std::chrono::hours(User.TimeZone));
}
// Takes his next midnight and moves it back to UTC, so at +3 his day ends at 21:00 UTC.
DateTime Account::EndOfDay(DateTime time) const {
    return DayOf(time) + std::chrono::days(1) - std::chrono::hours(User.TimeZone);
}

static bool IsOver(const OrdovaService::UserItemData &item, DateTime now) {
    return item.ItemData.ItemType.ShopItemType == OrdovaService::ShopItemType::Periodic &&
           item.IsDepleted(now);
}

static bool IsCue(const OrdovaService::UserItemData &item) {
    return item.ItemData.ItemClass == OrdovaService::ItemClassType::CueStick;
}

// There is always a cue: the first one, when another is gone.
static void TakeUpFirstCue(OrdovaService::UserData &user) {
    const auto isWorn = [](const auto &item) { return IsCue(item) && item.Equipped; };
    if (std::ranges::any_of(user.UserItems, isWorn)) return;
    if (const auto cue = std::ranges::find_if(user.UserItems, IsCue); cue != user.UserItems.end())
        cue->Equipped = true;
}

// True: its place is free, or only the first cue stands in for it.
static bool TakesItsPlaceAgain(OrdovaService::UserData &user, const OrdovaService::UserItemData &item) {
    // An item that wasn't worn when it expired comes back unworn.
    if (!item.Equipped) return false;
    const auto worn = std::ranges::find_if(user.UserItems, [&](const auto &other) {
        return other.Equipped && other.ItemData.ItemClass == item.ItemData.ItemClass;
    });
    if (worn == user.UserItems.end()) return true;
    if (!IsCue(item) || worn != std::ranges::find_if(user.UserItems, IsCue)) return false;
    worn->Equipped = false;
    return true;
}

// A clock that was ahead is right again.
static void GiveBackWhatLasts(Account &account, DateTime now) {
    const auto lasts = [now](const auto &item) { return !IsOver(item, now); };
    for (auto &item : account.ExpiredItems) {
        if (!lasts(item)) continue;
        // Must be settled before the item is added below, or the search for a worn item of its
        // class could find the item itself.
        item.Equipped = TakesItsPlaceAgain(account.User, item);
        account.User.UserItems.push_back(item);
        // If its expiry is still listed as news, that news is withdrawn.
        std::erase_if(account.User.ExpiredItemList, [&](const auto &told) {
            return told.ItemData && told.ItemData->ItemId == item.ItemData.ItemId;
        });
    }
    // Erased only after the loop, because erasing inside it would upset the iteration.
    std::erase_if(account.ExpiredItems, lasts);
}

// Some things are owned for a while. What was worn leaves its place empty.
static void TakeWhatExpired(Account &account, DateTime now) {
    using namespace OrdovaService;
    constexpr size_t kept = 50;
    UserData &user = account.User;
    const auto isOver = [now](const UserItemData &item) { return IsOver(item, now); };
    for (const UserItemData &item : user.UserItems) {
        if (!isOver(item)) continue;
        user.ExpiredItemList.push_back({.ItemData = item.ItemData});
        // The copy keeps its Equipped mark, from which GiveBackWhatLasts later knows whether it
        // was worn.
        account.ExpiredItems.push_back(item);
    }
    // New ones are added at the end, so the oldest go: of 53, the first 3.
    if (account.ExpiredItems.size() > kept)
        account.ExpiredItems.erase(account.ExpiredItems.begin(), account.ExpiredItems.end() - kept);
    // The cue is looked for after the erasing, so that an expired one can't be picked.
    if (std::erase_if(user.UserItems, isOver)) TakeUpFirstCue(user);
}

void Account::BringUpToDate(DateTime now) {
    GiveBackWhatLasts(*this, now);
    TakeWhatExpired(*this, now);
    // Without a subscription date the flag stays as it is.
    if (VipUntil) User.IsVipPlayer = *VipUntil > now;
    // Counts whole half hours since the epoch, so crossing a boundary matters and not the time
    // between: 10:29 to 10:31 gives one, 10:31 to 10:59 none.
    const auto halfHour = [](DateTime time) { return time.time_since_epoch() / EnergyInterval; };
    const int64_t came = halfHour(now) - halfHour(EnergyTime);
    if (came == 0) return;
    EnergyTime = now; // also when a clock that was ahead has been put right
    if (came < 0) return;
    // Energy above the capacity is left alone, not cut. With 3 of 5 and four half hours gone, it
    // stops at 5.
    if (User.EnergyCount < EnergyCapacity())
        User.EnergyCount = int(std::min<int64_t>(User.EnergyCount + came, EnergyCapacity()));
}

// Starts from an empty record and copies chosen fields, so balances and anything added to UserData
// later stay out until they are named here.
OrdovaService::UserData AsOthersSee(const Account &account) {
    const auto &user = account.User;
    OrdovaService::UserData seen;
    seen.UserId = user.UserId;
    seen.ShortId = user.ShortId;
    seen.Name = user.Name;
    seen.Surname = user.Surname;
    seen.DisplayName = user.DisplayName;
    seen.ImageUrl = user.ImageUrl;
    seen.Location = user.Location;
    seen.FlagShown = user.FlagShown;
    seen.XP = user.XP;
    seen.Elo = user.Elo;
    seen.DivisionData = user.DivisionData;
    seen.RoomId = user.RoomId;
    seen.MatchesWon = user.MatchesWon;
    // Others see only what he wears, not all that he owns.
    std::ranges::copy_if(user.UserItems, std::back_inserter(seen.UserItems),
                         &OrdovaService::UserItemData::Equipped);
    return seen;
}

void Account::List(Engine::RecordFields &fields) {
    fields.Add<&Account::User, &Account::EnergyTime, &Account::VipUntil, &Account::ExpiredItems,
               &Account::LastCameraSetting, &Account::PushNotifId, &Account::Sessions>();
}
void Identity::List(Engine::RecordFields &fields) {
    fields.Add<&Identity::UserId>();
}
void Session::List(Engine::RecordFields &fields) {
    fields.Add<&Session::UserId, &Session::Token, &Session::Id, &Session::Platform, &Session::Began>();
}

} // namespace OrdovaServer
