#include "economy/PaymentHelper.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "foundation/Logger.h"
#include "outside_services/OrdovaAnalytics.h"
#include <algorithm>

namespace Ordova::PaymentHelper {
using namespace OrdovaService;

static constexpr int GoldPackages[] = {100, 500, 1000, 2800, 6250, 13500},
                     ChipPackages[] = {4000, 20000, 40000, 110000, 225000, 500000}; // that have an event

template <size_t N>
static bool IsKnown(const int (&packages)[N], int amount) {
    if (std::ranges::count(packages, amount)) return true;
    Logger::Log("PaymentHelper: no event for a package of " + std::to_string(amount));
    return false;
}

void SendEvents(Engine::World &world, const std::string &name) {
    if (auto *statistics = world.Try<OrdovaAnalytics>()) statistics->SendEvents(name);
}

void SendAdjustRevenueEvent(Engine::World &world, const PaymentItemData &item,
                            const std::string &transactionId) {
    auto *statistics = world.Try<OrdovaAnalytics>();
    if (!statistics) return;
    const bool isGold = item.PurchaseType != PurchaseType::Subscription;
    if (isGold && IsKnown(GoldPackages, item.PriceAmount)) {
        const std::string name = "PURCHASE_GOLD_" + std::to_string(item.PriceAmount);
        statistics->SendCustomEvent(name, {});
        statistics->SendEvent(name, name, name, 1);
    }
    // In place of the third event: who counts purchases would count this one twice.
    statistics->SendRevenueEvent(item.Name, item.Price, item.Currency, transactionId);
}
void SendPurchaseChipEvents(Engine::World &world, int chips) {
    if (IsKnown(ChipPackages, chips)) SendEvents(world, "PURCHASE_CHIP_" + std::to_string(chips));
}

void SendPaymentOriginDataToBackend(WebApiConnection &connection, PaymentOrigin origin) {
    connection.Post(Calls::SetPaymentOrigin, {{}, origin});
}

} // namespace Ordova::PaymentHelper
