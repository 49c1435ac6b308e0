#pragma once
#include "backend/RootService.h"
#include <filesystem>
#include <optional>

namespace Ordova {

// The server that each user of this machine has for himself, when the configuration says that the backend is
// here: one program, which all games of his share and which ends when nobody has needed it for a while.
class ServerAtHome : public RootService<ServerAtHome> {
public:
    // ~/.local/share/billiards/server, or what the variable BILLIARDS_SERVER of the environment names.
    static std::filesystem::path Folder();

    std::filesystem::path Program; // at first "billiards-server" beside this program

    ServerAtHome();
    // Enters its port in the configuration, and starts it when it never ran. False: ask again in a later
    // frame.
    bool IsKnown();
    // Nobody answered there: starts it, unless that was just done. It outlives the game.
    void Start();

private:
    static std::optional<int> ReadPort(); // where it listens, or listened last
    void Launch();

    std::optional<int> mPort;
    double mStartTime = -1e9; // when it was last started
    int mProcess = 0;
};

} // namespace Ordova
