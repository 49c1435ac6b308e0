#pragma once
#include "backend/RootService.h"
#include "engine/core/Event.h"

namespace Ordova {

// What the player allows the game to use on his device. Each request ends with one of the events, in a later
// frame.
class PermissionManager : public RootService<PermissionManager> {
public:
    std::vector<std::string> AndroidPermissions; // that the game can't do without: none

    Engine::Event<> OnAllPermissionAccepted; // of what was asked for
    Engine::Event<> OnPermissionRefused;     // it may be asked for again
    Engine::Event<> OnNeverAskAgainSetted; // only the system's settings can change it: GoToAndroidAppSettings

    bool IsAllPermissionsGranted() const;
    void RequestPermissions(); // all that the game can't do without
    void RequestPermission(const std::string &permission);
    void GoToAndroidAppSettings();

private:
    void Request(std::vector<std::string> permissions);
};

} // namespace Ordova
