/*
 * Asks the device for permissions and turns its answer into one of three events. Both kinds of
 * request go through Request, which first drops what is already granted.
 */
#include "outside_services/PermissionManager.h"
#include "outside_services/DevicePermissions.h"
#include <algorithm>

namespace Ordova {

bool PermissionManager::IsAllPermissionsGranted() const {
    const auto &device = World().Get<DevicePermissions>();
    // True for an empty list: with nothing required, everything counts as granted.
    return std::ranges::all_of(AndroidPermissions,
                               [&device](const auto &permission) { return device.IsGranted(permission); });
}
void PermissionManager::RequestPermissions() {
    Request(AndroidPermissions);
}
void PermissionManager::RequestPermission(const std::string &permission) {
    Request({permission});
}
void PermissionManager::Request(std::vector<std::string> permissions) {
    auto &device = World().Get<DevicePermissions>();
    std::erase_if(permissions, [&device](const auto &permission) { return device.IsGranted(permission); });
    if (permissions.empty()) {
        // Put off to keep to the later frame, so a caller may add its handlers right after the
        // request.
        After(0, [this] { OnAllPermissionAccepted(); });
        return;
    }
    // One answer covers the whole list, so a request raises a single event, however many
    // permissions it names.
    device.Ask(permissions, [this](DevicePermissions::Answer answer) {
        using enum DevicePermissions::Answer;
        (answer == Accepted  ? OnAllPermissionAccepted
         : answer == Refused ? OnPermissionRefused
                             : OnNeverAskAgainSetted)();
    });
}
void PermissionManager::GoToAndroidAppSettings() {
    World().Get<DevicePermissions>().OpenSettings();
}

} // namespace Ordova
