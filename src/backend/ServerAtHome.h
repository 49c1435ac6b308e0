#pragma once
#include "backend/RootService.h"
#include <filesystem>
#include <optional>

namespace Ordova {

// The server that each user of this machine has for himself, when the configuration says that the backend is
// here: one program, which all games of his share and which ends when nobody has needed it for a while.
class ServerAtHome : public RootService<ServerAtHome> {
public:
    std::filesystem::path Program; // at first "billiards-server" beside this program
    const char *Trouble = nullptr; // text key: why it can't serve this player; nullptr: no reason is known

    ServerAtHome();
    // Enters its port in the configuration, and starts it when it never ran or is of another build. False:
    // ask again in a later frame.
    bool IsKnown();
    // Nobody answered there: starts it, unless that was just done. It outlives the game.
    void Start();

private:
    void Launch();
    void HearHowItEnded();

    std::optional<int> mPort;
    double mStartTime = -1e9; // when it was last started
    int mProcess = 0;
    bool mIsOtherBuildBusy = false;
};

} // namespace Ordova
