#pragma once
#include "protocol/OfferData.h"
#include <string>
#include <vector>

namespace Ordova {
class PlayerData;
}

// What the money shops sell, the smallest first.
namespace Ordova::Goods {

std::vector<OrdovaService::PaymentItemData> GoldPackages(const PlayerData &player);
std::vector<OrdovaService::OfferData> ChipOffers(const PlayerData &player);
std::string NameOf(const OrdovaService::PaymentItemData &package); // "500 Gold", "Weekly"
std::string NameOf(const OrdovaService::OfferData &offer);         // "4,000 Chips", "Vantik Pass"

} // namespace Ordova::Goods
