#include "match/Rooms.h"

namespace Ordova {

const char *RoomScene(int roomId) {
    switch (SceneLevels(roomId)) {
    case SceneLevels::Mansion: return "NewMansionDroid";
    case SceneLevels::SkyLounge: return "NewSkyLoungeDroid";
    default: return "RerIravuv";
    }
}

} // namespace Ordova
