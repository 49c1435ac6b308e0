#pragma once
#include "protocol/PaymentData.h"
#include <string>

namespace Engine {
class World;
}
namespace Ordova {
class WebApiConnection;

// Tells the statistics and the backend what was bought, and what led to it. Nobody waits for either.
namespace PaymentHelper {

void SendEvents(Engine::World &world, const std::string &name); // "OPEN_GOLD_PACKAGES_SCREEN"
void SendAdjustRevenueEvent(Engine::World &world, const OrdovaService::PaymentItemData &item,
                            const std::string &transactionId);
void SendPurchaseChipEvents(Engine::World &world, int chips);
void SendPaymentOriginDataToBackend(WebApiConnection &connection, OrdovaService::PaymentOrigin origin);

} // namespace PaymentHelper
} // namespace Ordova
