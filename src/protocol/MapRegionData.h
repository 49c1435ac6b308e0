#pragma once
#include "protocol/Basics.h"
#include <cstdint>
#include <vector>

namespace OrdovaService {

enum class MapRegionType {
    Africa = 0,
    Asia = 1,
    EasternEurope = 2,
    SouthAmerica = 3,
    NorthAmerica = 4,
    WesternEurope = 5
};

struct MapRegionData { // the regions of the world map that a player has conquered
    DateTime CountryGameEndTime{};
    bool RewardGiven = false;
    uint8_t MapRegionFlag = 0; // bit n: region n; bit 7 is a mark of its own

    static uint8_t EnumListToRegionFlag(uint8_t flag,
                                        const std::vector<MapRegionType> &regions); // keeps bit 7
    static std::vector<MapRegionType> RegionFlagToEnumList(uint8_t flag);
    bool V2_Conquered() const { return MapRegionFlag == 63; } // all of them

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
