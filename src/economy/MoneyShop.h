#pragma once
#include "protocol/PaymentData.h"
#include <string>

namespace Ordova {
inline namespace UI {

// Where the player gets more chips and gold. The lobby has one, and a match: World().Get<MoneyShop>() is the
// one of the scene he is in.
class MoneyShop {
public:
    OrdovaService::PaymentOrigin PaymentOriginData; // what led to it

    explicit MoneyShop(OrdovaService::PaymentOrigin usual) : PaymentOriginData(usual) {}
    virtual ~MoneyShop() = default;
    // Opens it, and lights the package that is enough for the price. Where there is room for it, the text
    // says what is missing.
    virtual void GoToNotEnoughCurrencyPopup(const std::string &text, PriceType currency, int64_t price) = 0;
};

} // namespace UI
} // namespace Ordova
