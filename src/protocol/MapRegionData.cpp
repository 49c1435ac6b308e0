#include "protocol/MapRegionData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

static constexpr int RegionCount = 6;

uint8_t MapRegionData::EnumListToRegionFlag(uint8_t flag, const std::vector<MapRegionType> &regions) {
    int result = flag & 128;
    for (const MapRegionType region : regions)
        if (int(region) >= 0 && int(region) < RegionCount) result |= 1 << int(region);
    return uint8_t(result);
}

std::vector<MapRegionType> MapRegionData::RegionFlagToEnumList(uint8_t flag) {
    std::vector<MapRegionType> regions;
    for (int region = 0; region < RegionCount; ++region)
        if (flag >> region & 1) regions.push_back(MapRegionType(region));
    return regions;
}

void MapRegionData::List(Engine::RecordFields &fields) {
    using R = MapRegionData;
    fields.Add<&R::CountryGameEndTime, &R::RewardGiven, &R::MapRegionFlag>();
}

} // namespace OrdovaService
