#pragma once
#include "engine/core/Routine.h"
#include "engine/math/Random.h"
#include "foundation/EnumNames.h"
#include "foundation/Languages.h"
#include "protocol/RewardData.h"
#include <algorithm>
#include <stdexcept>

namespace Ordova {
enum class VirtualCurrencySizeType { Small, Medium, Large, ExtraLarge };
}

// Small services that many screens share.
namespace Ordova::HelperManager {

// What the backend takes this client for.
constexpr Platform GetPlatform() {
    return Platform::Android;
}
constexpr Publisher GetPublisher() {
    return Publisher::Quistel;
}
std::string GetDeviceId(); // the same at every start; tells nothing else about the device

std::string ConvertUrlToHttps(const std::string &url); // others than http stay as they are

// A line of a reward in words and with its picture. "Error" when the line gives nothing.
std::string GetItemDetailImageName(const OrdovaService::ItemDetailData &data);
std::string GetItemDescription(const OrdovaService::ItemDetailData &data);
std::string DaysText(int days);                                             // "3 days"
std::string GetItemDurationText(const OrdovaService::ItemDetailData &data); // "2 days"; "" without an item
std::string GetRarityName(const OrdovaService::ItemDetailData &data);
std::string GetVirtualCurrencyImageName(int amount, PriceType priceType);
std::string GetVirtualCurrencyImageName(VirtualCurrencySizeType size, PriceType priceType);

std::string GetLocalizedItemType(OrdovaService::ItemClassType itemClass); // "" for what has no name
bool IsEquipable(const OrdovaService::ItemData &itemData);
OrdovaService::UserItemData
ConvertItemData(const OrdovaService::ItemData &itemData); // as its new owner has it

const char *GetCultureInfo(LanguageSetting language); // decides casing, sorting and number texts

inline int GetRandomInteger(int minValue, int maxValue) { // below maxValue
    return Engine::Random::Range(minValue, maxValue);
}
std::string RemoveNewLineCharacters(std::string content);

// The member of an enumeration with this name, whatever its capitals. Throws when there is none.
template <class T>
T ParseEnum(std::string_view value) {
    const auto same = [value](std::string_view name) {
        return std::ranges::equal(name, value, {}, ::tolower, ::tolower);
    };
    const auto found = std::ranges::find_if(EnumNames<T>, same);
    if (value.empty() || found == EnumNames<T>.end())
        throw std::invalid_argument("no member has the name " + std::string(value));
    return T(found - EnumNames<T>.begin());
}

// For co_await: waits for so many physics steps.
inline Engine::Wait FixedFrames(int frameCount) {
    if (frameCount < 1) throw std::out_of_range("Cannot wait for less that 1 frame");
    return Engine::PhysicsStep(frameCount);
}

} // namespace Ordova::HelperManager
