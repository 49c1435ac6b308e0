#pragma once
#include "backend/RootService.h"
#include "outside_services/StandIn.h"
#include <functional>

namespace Ordova {

// Devices on which players decide what a game may use, such as the camera. Only PermissionManager asks it.
class DevicePermissions {
public:
    enum class Answer { Accepted, Refused, NeverAskAgain };

    virtual ~DevicePermissions() = default;
    virtual bool IsGranted(const std::string &permission) const = 0;
    virtual void Ask(const std::vector<std::string> &permissions,
                     std::function<void(Answer)> answered) = 0; // told once, in a later frame
    virtual void OpenSettings() = 0;                            // the system's page about this game
};

// This device asks for nothing: every game may use what there is.
class FreeDevice : public VantikBehaviour, public DevicePermissions, public StandIn {
public:
    Answer Refusal = Answer::Refused; // while it refuses

    void OnCreate() override { World().Provide<DevicePermissions>(*this); }
    void OnDestroy() override { World().Withdraw<DevicePermissions>(*this); }
    bool IsGranted(const std::string &) const override { return !Refuses; }
    void Ask(const std::vector<std::string> &permissions, std::function<void(Answer)> answered) override {
        for (const std::string &permission : permissions) Note(permission);
        After(0, [this, answered = std::move(answered)] { answered(Refuses ? Refusal : Answer::Accepted); });
    }
    void OpenSettings() override { Note("settings"); }
};

} // namespace Ordova
