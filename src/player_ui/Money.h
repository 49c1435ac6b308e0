#pragma once
#include "engine/ui/Picture.h"
#include "foundation/BackendTypes.h"
#include <cstdint>
#include <string>

namespace Engine {
class World;
}
namespace OrdovaService {
struct PaymentItemData;
struct PurchasableItemData;
struct UserData;
} // namespace OrdovaService

// Chips and gold, as every screen speaks of them.
namespace Ordova::Money {

int64_t Balance(const OrdovaService::UserData &user, PriceType currency);
int PriceOf(const OrdovaService::PurchasableItemData &item, PriceType currency); // 0: not for this currency
std::string PriceOf(const OrdovaService::PaymentItemData &item);                 // of real money: "€ 4.49"
std::string NameOf(PriceType currency, int64_t amount = 2); // within a text, after this amount: "chips"
std::string Amount(int64_t amount);                         // "4,800"
std::string InWords(int64_t amount, PriceType currency);    // "4,800 chips"
Engine::PicturePtr PictureOf(Engine::World &world, PriceType currency);

} // namespace Ordova::Money
