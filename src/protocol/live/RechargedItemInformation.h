#pragma once
#include "foundation/BackendTypes.h"
#include <string>

namespace Engine {
class RecordFields;
}
namespace OrdovaService {

struct RechargedItemInformation { // an item that the backend recharged unasked
    std::string Id;
    std::string Description;                                  // text key of its name
    Ordova::PriceType RechargeType = Ordova::PriceType::Chip; // what paid for it
    int RechargeAmount = 0;

    static void List(Engine::RecordFields &fields); // as JSON
};

} // namespace OrdovaService
