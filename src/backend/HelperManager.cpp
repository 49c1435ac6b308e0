/*
 * Turns backend data into what screens show: picture names, localized texts, durations and a few
 * conversions. The functions keep no state of their own. A reward line is read in a fixed order,
 * item, trophy, currency, then experience, and the picture and the description follow the same
 * order so that they speak of the same thing.
 */
#include "backend/HelperManager.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Files.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"

namespace Ordova::HelperManager {
using namespace OrdovaService;

namespace {
struct CurrencyPictures {
    int Limits[2]; // from these amounts on the next size is shown
    const char *Names[4];
};
// The order must match the members of PriceType, as the value itself is the index.
constexpr CurrencyPictures Pictures[] = { // by PriceType
    {{5000, 50000},
     {"Payment_Chip_Market_1", "Payment_Chip_Market_3", "Payment_Chip_Market_4", "Payment_Chip_Market_6"}},
    {{200, 1000},
     {"Payment_Gold_Market_1", "Payment_Gold_Market_3", "Payment_Gold_Market_5", "Payment_Gold_Market_6"}},
    {{0, 0}, {"Star", "Star", "Star", "Star"}}};
const CurrencyPictures &PicturesOf(PriceType currency) { // a backend may know more of them
    // The cast makes a negative value huge, so it too falls back to the first entry.
    return Pictures[size_t(currency) < std::size(Pictures) ? size_t(currency) : 0];
}

struct Amount {
    int Count = 0;
    PriceType Currency = PriceType::Gold;
    const char *Words = "";
};
// Only the first positive amount counts, in the order gold, chips, star: a line with 10 gold and
// 500 chips is shown as 10 gold.
Amount FirstAmount(const ItemDetailData &data) {
    for (const Amount &amount : {Amount{data.GoldAmount, PriceType::Gold, "ID_AmountGold"},
                                 {data.ChipAmount, PriceType::Chip, "ID_AmountChips"},
                                 {data.StarAmount, PriceType::Star, "ID_AmountStar"}})
        if (amount.Count > 0) return amount;
    return {};
}
std::string OrError(const std::string &text) {
    return text.empty() ? "Error" : text;
}
std::string Say(const std::string &key) {
    return Localization::Localize(key);
}
} // namespace

std::string GetDeviceId() {
    const auto machine = Engine::ReadFile("/etc/machine-id").value_or("");
    // The machine's id goes through a keyed hash, so it isn't disclosed itself. The 64 hex digits
    // are cut to 32.
    return Engine::Hex(Engine::HmacSha256(machine, "this game")).substr(0, 32);
}

std::string ConvertUrlToHttps(const std::string &url) {
    // Drops just the four letters "http" and keeps the rest from the colon on.
    return url.starts_with("http://") ? "https" + url.substr(4) : url;
}

std::string GetVirtualCurrencyImageName(int amount, PriceType priceType) {
    const auto &limits = PicturesOf(priceType).Limits;
    // Counts the limits reached: with 5000 and 50000, an amount of 7000 reaches one, which gives
    // Medium and the second name. Two limits can't lead past Large, so ExtraLarge is had only by
    // asking for it by size.
    const auto size = std::ranges::count_if(limits, [amount](int limit) { return amount >= limit; });
    return GetVirtualCurrencyImageName(VirtualCurrencySizeType(size), priceType);
}
std::string GetVirtualCurrencyImageName(VirtualCurrencySizeType size, PriceType priceType) {
    return PicturesOf(priceType).Names[int(size)];
}

std::string GetItemDetailImageName(const ItemDetailData &data) {
    if (data.ItemData) return OrError(data.ItemData->ImageName);
    if (data.TrophyItemData) return OrError(data.TrophyItemData->Name);
    if (const Amount amount = FirstAmount(data); amount.Count > 0)
        return GetVirtualCurrencyImageName(amount.Count, amount.Currency);
    return data.XPAmount > 0 ? std::to_string(data.XPAmount) + "exp" : "Error";
}

std::string GetItemDescription(const ItemDetailData &data) {
    if (const auto &item = data.ItemData) {
        // Binds by position, so the order of the members in ItemTypeData matters here.
        const auto &[kind, count, duration] = item->ItemType;
        if (item->ItemClass == ItemClassType::Ticket) return Counted("ID_AmountTickets", count);
        // The number is put in front only from two on: three of an item read "3 " and its name,
        // one is the name alone.
        const bool isMany = kind == ShopItemType::Numerable && count > 1;
        return (isMany ? std::to_string(count) + " " : "") + OrError(Say(item->Description));
    }
    if (data.TrophyItemData) return Say("ID_" + data.TrophyItemData->Name);
    if (const Amount amount = FirstAmount(data); amount.Count > 0) return Counted(amount.Words, amount.Count);
    return data.XPAmount > 0 ? std::to_string(data.XPAmount) + " " + Say("ID_XP_Caps") : "Error";
}

std::string DaysText(int days) {
    return Counted("ID_AmountDays", days);
}

std::string GetItemDurationText(const ItemDetailData &data) {
    if (!data.ItemData) return "";
    const ItemTypeData &type = data.ItemData->ItemType;
    if (type.ShopItemType == ShopItemType::Periodic && type.ItemDuration > 0) {
        // Whole days only: 200000 seconds divided by 86400 gives 2, and the rest is dropped.
        return DaysText(type.ItemDuration / (24 * 60 * 60));
    }
    if (type.ShopItemType == ShopItemType::Charged && type.ItemValue > 0)
        return std::to_string(type.ItemValue);
    if (type.ShopItemType == ShopItemType::Numerable && type.ItemValue > 0) return GetItemDescription(data);
    // Also reached by the kinds above when their duration or value isn't positive.
    return Say("ID_Permanent");
}

std::string GetRarityName(const ItemDetailData &data) {
    const auto rarity = data.ItemData ? data.ItemData->ItemRarity : ItemRarityType::Common;
    // The text key is built from the member's name, so renaming a member of ItemRarityType needs a
    // new key in the texts as well.
    return Say("ID_" + std::string(NameOfMember(rarity)));
}

std::string GetLocalizedItemType(ItemClassType itemClass) {
    using enum ItemClassType;
    switch (itemClass) {
    case CueStick: return Say("ID_CueStick");
    case Glove: return Say("ID_Glove");
    case Glass: return Say("ID_Glasses");
    case Chalk: return Say("ID_Chalk");
    case Watch: return Say("ID_Watch");
    case Booster: return Say("ID_Booster");
    case Chest: return Say("ID_Chest");
    default: return "";
    }
}

bool IsEquipable(const ItemData &itemData) {
    return itemData.IsEquipable();
}

UserItemData ConvertItemData(const ItemData &itemData) {
    UserItemData owned;
    owned.ItemData = itemData;
    // What the shop item holds becomes the amount owned.
    owned.Amount = itemData.ItemType.ItemValue;
    return owned;
}

const char *GetCultureInfo(LanguageSetting language) {
    // The list must have the order of LanguageSetting, and the index isn't checked.
    return Languages()[int(language)].Culture;
}

std::string RemoveNewLineCharacters(std::string content) {
    // Nothing takes the place of a line break, so words on both sides of it are joined.
    std::erase_if(content, [](char c) { return c == '\r' || c == '\n'; });
    return content;
}

} // namespace Ordova::HelperManager
