#pragma once

namespace Ordova {

// The surroundings of the table that a player can choose. The numbers stand in the user's record.
enum class SceneLevels { Mansion = 3, SkyLounge = 4, Pub = 5 };

const char *RoomScene(int roomId); // the scene's name; an unknown number means the pub

} // namespace Ordova
