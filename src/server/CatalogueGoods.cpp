/*
 * Builds the goods of the catalogue from the rows of its files and resolves the short names by
 * which rows refer to them. ReadItems has to run first: it fills Wares, where ItemOf looks a name
 * up. RewardOf adds plain amounts to that, and RewardForAnybody refuses what is owned once; the
 * readers for chests, offers and new accounts go through these. GuidOf makes ids from names, while
 * TextKey and ExpectPicture throw as soon as a row names a text or picture that isn't there.
 */
#include "engine/storage/Digest.h"
#include "engine/storage/Files.h"
#include "foundation/EnumNames.h"
#include "foundation/ODCommonConstants.h"
#include "server/CatalogueFiles.h"
#include <algorithm>
#include <charconv>
#include <set>
#include <sstream>

// What players can own, buy and win.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::PriceType;

constexpr int Day = 24 * 60 * 60; // seconds

// ---- What names stand for ----

Guid GuidOf(const std::string &name) {
    std::string id = Engine::Hex(Engine::Md5("catalogue " + name));
    // Cuts the 32 digits into 8-4-4-4-12. The places count the dashes already set, so they have to
    // go in from left to right: the second comes after 12 digits and one dash, at 13.
    for (const size_t place : {8, 13, 18, 23}) id.insert(place, "-");
    return id;
}

std::string TextKey(const std::string &name) {
    // Read once, at the first call, and kept until the program ends: a text added later isn't
    // seen. A file that can't be read leaves the set empty, and then each key is refused.
    static const std::set<std::string> keys = [] {
        std::set<std::string> found;
        std::istringstream lines(Engine::ReadFile(Engine::ContentFolder() / "texts" / "en.txt").value_or(""));
        for (std::string line; std::getline(lines, line);) found.insert(line.substr(0, line.find(" =")));
        return found;
    }();
    const std::string key = "ID_" + name;
    if (!keys.count(key)) throw Wrong("content/texts/en.txt has no " + key);
    return key;
}

void ExpectPicture(const std::string &path) {
    if (!std::filesystem::exists(Engine::ContentFolder() / "server" / "images" / path))
        throw Wrong("there is no picture " + path);
}

static int CountOf(std::string_view text) {
    int count = 0;
    // from_chars takes no blanks or plus sign and reports a number too big for int. It stops at
    // the first character that doesn't belong to the number, so end has to be the end of the text:
    // "3x" is refused, as are an empty text and "0".
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), count);
    if (error != std::errc() || end != text.data() + text.size() || count < 1)
        throw Wrong(std::string(text) + " is no amount");
    return count;
}

ItemData ItemOf(const Catalogue &catalogue, const std::string &text) {
    const size_t colon = text.find(':');
    const auto ware = std::ranges::find(catalogue.Wares, text.substr(0, colon),
                                        [](const Ware &known) { return known.Item.Name; });
    if (ware == catalogue.Wares.end()) throw Wrong("no item is called " + text.substr(0, colon));
    ItemData item = ware->Item;
    // A bare name gives the item as its ware has it, with its own kind and amount.
    if (colon == text.npos) return item;
    // For "GloveRoyal:7d" the colon is at 10 and the size is 13, so one character, "7", is left,
    // and the item lasts 7 * 86400 = 604800 seconds whatever its kind was. Without the d just the
    // value changes: "Ticket:3" keeps its kind and gets 3.
    if (text.ends_with('d'))
        item.ItemType = {ShopItemType::Periodic, 0,
                         CountOf(text.substr(colon + 1, text.size() - colon - 2)) * Day};
    else
        item.ItemType.ItemValue = CountOf(text.substr(colon + 1));
    return item;
}

ItemDetailData RewardOf(const Catalogue &catalogue, const std::string &text) {
    ItemDetailData reward;
    // These names are tried before the items, so an item called Gold couldn't be given with an
    // amount. "Chips:500" sets one field and leaves ItemData empty, by which IsForAnybody knows
    // it.
    for (const auto &[name, amount] : {std::pair("Chips:", &reward.ChipAmount),
                                       {"Gold:", &reward.GoldAmount},
                                       {"Stars:", &reward.StarAmount},
                                       {"XP:", &reward.XPAmount}})
        if (text.starts_with(name)) {
            *amount = CountOf(text.substr(std::string_view(name).size()));
            return reward;
        }
    reward.ItemData = ItemOf(catalogue, text);
    return reward;
}

// Also a week of something isn't, if it can be owned for good.
static bool IsForAnybody(const Catalogue &catalogue, const ItemDetailData &reward) {
    // Asks the ware, not the reward's own item, which a text such as "GloveRoyal:7d" has turned
    // into a periodic one. The reward has to come from RewardOf: then its id is in Wares, and
    // FindWare isn't null.
    return !reward.ItemData || !IsOwnedOnce(catalogue.FindWare(reward.ItemData->ItemId)->Item);
}
ItemDetailData RewardForAnybody(const Catalogue &catalogue, const std::string &text) {
    const ItemDetailData reward = RewardOf(catalogue, text);
    if (!IsForAnybody(catalogue, reward))
        throw Wrong("who has " + reward.ItemData->Name + " would get nothing");
    return reward;
}

// ---- Items ----

namespace {

struct ItemRow {
    std::string Name;
    ItemClassType Class = ItemClassType::CueStick;
    ItemRarityType Rarity = ItemRarityType::Common;
    int Power = 0, Spin = 0, Aim = 0, Time = 0, XP = 0;
    ShopItemType Kind = ShopItemType::Permanent;
    int Amount = 0, Chips = 0, Gold = 0, ChipRecharge = 0, GoldRecharge = 0;
    std::string Picture;

    static void List(Engine::RecordFields &fields) {
        using R = ItemRow;
        fields.Add<&R::Name, &R::Class, &R::Rarity, &R::Power, &R::Spin, &R::Aim, &R::Time, &R::XP, &R::Kind,
                   &R::Amount, &R::Chips, &R::Gold, &R::ChipRecharge, &R::GoldRecharge, &R::Picture>();
    }
};

struct ChestRow {
    std::string Chest, Reward;
    int Weight = 0;
    static void List(Engine::RecordFields &fields) {
        fields.Add<&ChestRow::Chest, &ChestRow::Reward, &ChestRow::Weight>();
    }
};

struct PackageRow {
    std::string Name, Price;
    int Gold = 0;
    static void List(Engine::RecordFields &fields) {
        fields.Add<&PackageRow::Name, &PackageRow::Price, &PackageRow::Gold>();
    }
};
struct SubscriptionRow {
    std::string Name, Price;
    int Days = 0;
    static void List(Engine::RecordFields &fields) {
        fields.Add<&SubscriptionRow::Name, &SubscriptionRow::Price, &SubscriptionRow::Days>();
    }
};
struct OfferRow {
    std::string Name, Text, Note, Reward, Picture;
    ItemOfferType Type = ItemOfferType::ChipOffer;
    int Price = 0, Discount = 0;
    static void List(Engine::RecordFields &fields) {
        using R = OfferRow;
        fields
            .Add<&R::Name, &R::Text, &R::Note, &R::Reward, &R::Picture, &R::Type, &R::Price, &R::Discount>();
    }
};

void ExpectPrice(const std::string &price) { // "4.99"
    const size_t point = price.find('.');
    const bool isNumber = price.find_first_not_of("0123456789.") == price.npos;
    if (!isNumber || point == 0 || point != price.size() - 3)
        throw Wrong(price + " is no price such as 4.99");
}

} // namespace

void ReadItems(DataFile &file, Catalogue &catalogue) {
    file.Each<ItemRow>("Items", [&](const ItemRow &row) {
        ItemData item;
        // FreeRank has a fixed id from the constants; the others get theirs from the name, so two
        // rows with one name meet in the check below.
        item.ItemId = row.Name == "FreeRank" ? Ordova::ODCommonConstants::FreeRanksForNextSeasonItemId
                                             : GuidOf(row.Name);
        if (catalogue.FindWare(item.ItemId)) throw Wrong("there are two " + row.Name);
        item.ItemClass = row.Class;
        item.Name = row.Name;
        item.Description = TextKey(row.Name);
        item.Power = row.Power;
        item.Spin = row.Spin;
        item.Helper = row.Aim;
        item.Time = row.Time;
        item.XPBoost = row.XP;
        item.ImageName = row.Picture.empty() ? row.Name : row.Picture;
        item.ItemRarity = row.Rarity;
        // A periodic row with an Amount of 7 gets a duration of 604800 seconds; the other kinds
        // take the 7 as their value.
        item.ItemType.ShopItemType = row.Kind;
        (row.Kind == ShopItemType::Periodic ? item.ItemType.ItemDuration : item.ItemType.ItemValue) =
            row.Kind == ShopItemType::Periodic ? row.Amount * Day : row.Amount;
        if ((row.Kind != ShopItemType::Permanent) != (row.Amount > 0))
            throw Wrong("only what lasts for ever has no amount");
        ExpectPicture("shop/main/" + item.ImageName + ".png");
        catalogue.Wares.push_back({item, row.Chips, row.Gold, row.ChipRecharge, row.GoldRecharge});
    });
}

void ReadChests(DataFile &file, Catalogue &catalogue) {
    file.Each<ChestRow>("Contents", [&](const ChestRow &row) {
        const ItemData chest = ItemOf(catalogue, row.Chest);
        if (chest.ItemClass != ItemClassType::Chest) throw Wrong(row.Chest + " is no chest");
        if (row.Weight < 1) throw Wrong("a weight is 1 at least");
        catalogue.Chests[chest.ItemId].push_back({RewardOf(catalogue, row.Reward), row.Weight});
    });
    const auto isForAnybody = [&](const Chance &chance) { return IsForAnybody(catalogue, chance.Reward); };
    // Runs after the rows, since the reward that suits anybody may stand in any of them. A chest
    // without a row gets an empty list from operator[], and none_of is true for that, so it is
    // refused, too.
    for (const Ware &ware : catalogue.Wares)
        if (ware.Item.ItemClass == ItemClassType::Chest &&
            std::ranges::none_of(catalogue.Chests[ware.Item.ItemId], isForAnybody))
            throw Wrong("nothing is in " + ware.Item.Name + " for who has all its things");
}

// ---- The shop ----

void ReadShop(DataFile &file, Catalogue &catalogue) {
    catalogue.ShopRules = file.Settings<ShopRules>();
    // Adds what packages and subscriptions have in common. The reference leads into PaymentItems
    // and is good until the next call adds another, so a row has to finish with it first.
    const auto sell = [&](const std::string &name, const std::string &price) -> PaymentItemData & {
        ExpectPrice(price);
        PaymentItemData &item = catalogue.PaymentItems.emplace_back();
        item.Id = GuidOf(name);
        item.Name = name;
        item.Price = price;
        item.Currency = "EUR";
        item.PriceType = PriceType::Gold;
        return item;
    };
    int size = 0;
    file.Each<PackageRow>("Gold", [&](const PackageRow &row) {
        // Name and id come from the amount: 500 gold is gold.500 whatever row.Name says, which
        // just picks the text. A new price keeps the id, a new amount doesn't.
        PaymentItemData &package = sell("gold." + std::to_string(row.Gold), row.Price);
        package.Description = TextKey(row.Name);
        package.PriceAmount = row.Gold;
        // The pictures are numbered by the order of the rows, from 1, so moving a row gives it
        // another picture.
        const std::string picture = "shop/main/Payment_Gold_Market_" + std::to_string(++size) + ".png";
        ExpectPicture(picture);
        package.Url = "images/" + picture;
    });
    file.Each<SubscriptionRow>("Subscriptions", [&](const SubscriptionRow &row) {
        PaymentItemData &subscription = sell("vip." + row.Name, row.Price);
        subscription.Description = TextKey(row.Name);
        subscription.PurchaseType = PurchaseType::Subscription;
        if (row.Days < 1) throw Wrong("a subscription lasts for a day at least");
        // The key has the prefix: a row called Month is found as vip.Month.
        catalogue.SubscriptionDays[subscription.Name] = row.Days;
    });
    file.Each<OfferRow>("Offers", [&](const OfferRow &row) {
        OfferData &offer = catalogue.Offers.emplace_back();
        // Offers go by their plain name instead of a Guid, and FindOffer compares with it.
        offer.OfferId = offer.Name = row.Name;
        offer.Description = TextKey(row.Text);
        if (!row.Note.empty()) offer.SubDescription = TextKey(row.Note);
        if (!row.Reward.empty()) offer.OfferRewards.push_back(RewardForAnybody(catalogue, row.Reward));
        if (!row.Picture.empty()) ExpectPicture("offers/" + row.Picture + ".png");
        offer.ImageName = row.Picture;
        offer.OfferType = row.Type;
        offer.PriceType = PriceType::Gold;
        offer.Price = row.Price;
        offer.DiscountRate = row.Discount;
    });
}

void ReadVideos(DataFile &file, Catalogue &catalogue) {
    file.Each<VideoAdData>("Videos", [&](const VideoAdData &video) { catalogue.VideoAds.push_back(video); });
}

void ReadAccounts(DataFile &file, Catalogue &catalogue) {
    // Hides the ItemRow above within this function; here a row is just a text for ItemOf, such as
    // "Ticket:3".
    struct ItemRow {
        std::string Item;
        static void List(Engine::RecordFields &fields) { fields.Add<&ItemRow::Item>(); }
    };
    // Replaces the whole NewAccount, so the items have to be added after it.
    catalogue.NewAccount = file.Settings<NewAccount>();
    file.Each<ItemRow>("Items", [&](const ItemRow &row) {
        catalogue.NewAccount.Items.push_back(ItemOf(catalogue, row.Item));
    });
    file.Each<ItemRow>("RookiePack", [&](const ItemRow &row) {
        catalogue.RookiePack.push_back(ItemOf(catalogue, row.Item));
    });
}

// ---- What the shop asks ----

bool IsOwnedOnce(const ItemData &item) {
    const ShopItemType kind = item.ItemType.ShopItemType;
    return kind == ShopItemType::Permanent || kind == ShopItemType::Charged;
}

UserItemData Owned(const ItemData &item, DateTime now) {
    UserItemData owned;
    owned.ItemData = item;
    // An item with the value 0, such as "GloveRoyal:7d", still counts as one; "Ticket:3" gives 3.
    owned.Amount = std::max(item.ItemType.ItemValue, 1);
    if (item.ItemType.ShopItemType == ShopItemType::Periodic)
        owned.ExpireTime = now + std::chrono::seconds(item.ItemType.ItemDuration);
    return owned;
}

// The pointer leads into Wares. ReadItems asks while that vector is still growing, so it just
// tests the result and doesn't keep it: push_back may move the wares.
const Ware *Catalogue::FindWare(const Guid &itemId) const {
    const auto found = std::ranges::find(Wares, itemId, [](const Ware &ware) { return ware.Item.ItemId; });
    return found == Wares.end() ? nullptr : &*found;
}

const OfferData *Catalogue::FindOffer(const std::string &offerId) const {
    const auto found = std::ranges::find(Offers, offerId, &OfferData::OfferId);
    return found == Offers.end() ? nullptr : &*found;
}

void ShopRules::List(Engine::RecordFields &fields) {
    using R = ShopRules;
    fields.Add<&R::EnergyRefill, &R::RankPrice, &R::VipXP, &R::VipGold, &R::VipChips>();
}

void NewAccount::List(Engine::RecordFields &fields) {
    // Items isn't listed, as ReadAccounts fills it from rows.
    fields.Add<&NewAccount::Chips, &NewAccount::Gold, &NewAccount::Elo, &NewAccount::ReferralChips,
               &NewAccount::MostReferrals>();
}

} // namespace OrdovaServer
