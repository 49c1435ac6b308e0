#include "player_ui/Money.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "foundation/Extensions.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"
#include "protocol/PaymentData.h"
#include "protocol/ShopData.h"
#include "protocol/UserData.h"
#include <cstdlib>
#include <map>

namespace Ordova::Money {

int64_t Balance(const OrdovaService::UserData &user, PriceType currency) {
    return currency == PriceType::Gold ? user.Gold : currency == PriceType::Chip ? user.Chips : 0;
}
int PriceOf(const OrdovaService::PurchasableItemData &item, PriceType currency) {
    return currency == PriceType::Gold ? item.GoldPrice : item.ChipPrice;
}
std::string PriceOf(const OrdovaService::PaymentItemData &item) {
    static const std::map<std::string, std::string> signs = {{"EUR", "€"}, {"USD", "$"}, {"GBP", "£"}};
    const auto sign = signs.find(item.Currency);
    const std::string price(OtherExtensions::TrimEndNumber(item.Price, 2)); // nobody pays less than it says
    const bool hasCents = price.find('.') != price.npos;
    const std::string amount =
        FormatText(hasCents ? "{0:n2}" : "{0:n0}", std::strtod(price.c_str(), nullptr));
    return FormatText(Say("ID_RealPrice"), sign == signs.end() ? item.Currency : sign->second, amount);
}
std::string NameOf(PriceType currency, int64_t amount) {
    return Counted(currency == PriceType::Gold ? "ID_GoldInText" : "ID_ChipsInText", amount);
}
std::string Amount(int64_t amount) {
    return FormatText("{0:n0}", amount);
}
std::string InWords(int64_t amount, PriceType currency) {
    return Counted(currency == PriceType::Gold ? "ID_AmountGold" : "ID_AmountChips", amount);
}
Engine::PicturePtr PictureOf(Engine::World &world, PriceType currency) {
    return world.Get<Engine::LayoutLibrary>().Pictures.Read(currency == PriceType::Gold ? "gold.png"
                                                                                        : "chip.png");
}

} // namespace Ordova::Money
