#pragma once
#include "backend/contracts/OfferData.h"
#include <vector>

namespace Ordova {
class PlayerData;
}

// What the money shops sell, the smallest first.
namespace Ordova::Goods {

std::vector<OrdovaService::PaymentItemData> GoldPackages(const PlayerData &player);
std::vector<OrdovaService::OfferData> ChipOffers(const PlayerData &player);

} // namespace Ordova::Goods
