#pragma once
#include <filesystem>

namespace OrdovaServer {

// How the program billiards-server ends, for the game that started it.
enum class HomeEnd {
    Done = 0,           // nobody needed it any more, or another one serves already
    Failed = 1,         // its message says why
    OtherBuildBusy = 3, // a server of another build serves another game just now
    StoreNewer = 4,     // the player's progress was written by a newer version of the game: left untouched
    StoreDamaged = 5    // left untouched
};

// The one server of a user: keeps its world in the folder, and serves until nobody has needed it for a
// minute. An idle server of another build makes room for this one.
HomeEnd ServeAtHome(const std::filesystem::path &folder, const std::string &build);

// Changes whenever the program does.
std::string BuildOf(const std::filesystem::path &program);

} // namespace OrdovaServer
