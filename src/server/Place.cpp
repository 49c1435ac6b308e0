#include "server/Place.h"
#include <chrono>
#include <memory>
#include <unicode/timezone.h>
#include <unicode/unistr.h>

namespace OrdovaServer {

static std::string RegionOf(const icu::TimeZone &zone) {
    constexpr int codeLength = 8;
    char code[codeLength] = "";
    icu::UnicodeString id;
    UErrorCode error = U_ZERO_ERROR;
    icu::TimeZone::getRegion(zone.getID(id), code, codeLength, error);
    const std::string region(U_SUCCESS(error) ? code : "");
    return region.size() == 2 ? region : ""; // UTC, for one, is the zone of the world, "001"
}

Place PlaceOfThisMachine() {
    using namespace std::chrono;
    const std::unique_ptr<icu::TimeZone> zone(icu::TimeZone::detectHostTimeZone());
    if (!zone) return {};
    const auto now = duration_cast<milliseconds>(system_clock::now().time_since_epoch());
    int32_t usual = 0, summer = 0; // milliseconds
    UErrorCode error = U_ZERO_ERROR;
    zone->getOffset(double(now.count()), false, usual, summer, error);
    return {RegionOf(*zone), int(floor<hours>(milliseconds(usual + summer)).count())};
}

} // namespace OrdovaServer
