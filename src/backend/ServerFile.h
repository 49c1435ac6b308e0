#pragma once
#include <filesystem>
#include <string>

namespace OrdovaService {

// What the server at home says of itself in "server.lock", for the games that look for it:
//
//     port = 41234
//     live = 41235                 for live matches
//     build = 1048576-1766664000
//
// It outlives the server: the next one takes the same ports, because stored addresses contain them. While
// nobody holds its lock, whoever answers there is a stranger.
struct ServerFile {
    int Port = 0, LivePort = 0; // 0: none yet
    std::string Build;          // empty: it doesn't listen yet
    // The server locks the file's first byte, and this one once what the file says is its own.
    static constexpr int SpeakingByte = 1;

    static std::filesystem::path Folder(); // ~/.local/share/billiards/server, or what BILLIARDS_SERVER names
    static ServerFile Read(const std::filesystem::path &folder = Folder()); // empty when it can't be read
    static bool IsLocked(const std::filesystem::path &folder = Folder());   // a server listens
    std::string Text() const;
};

// Changes whenever the program does. Empty when there is no such program.
std::string BuildOf(const std::filesystem::path &program);

// How the program billiards-server ends, for the game that started it.
enum class ServerEnd {
    Done = 0,           // nobody needed it any more, or another one serves already
    Failed = 1,         // its message says why
    OtherBuildBusy = 3, // a server of another build serves another game just now, and goes on
    StoreNewer = 4,     // the player's progress was written by a newer version of the game: left untouched
    StoreDamaged = 5,   // left untouched
    StoreClosed = 6     // its folder can't be written: it is protected, or the disk is full
};

} // namespace OrdovaService
