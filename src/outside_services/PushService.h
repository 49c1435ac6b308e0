#pragma once
#include "backend/RootService.h"
#include "outside_services/StandIn.h"
#include <functional>
#include <map>

namespace Ordova {

// Sends notifications to devices on which the game isn't running. Only OneSignalConnection asks it.
class PushService {
public:
    using Texts = std::map<std::string, std::string>;

    virtual ~PushService() = default;
    // Each may be told at any time, or never: the device's id and token; what an opened notification carries.
    std::function<void(const std::string &id, const std::string &token)> IdsAvailable;
    std::function<void(const Texts &data)> NotificationOpened;
    virtual void SendTags(const Texts &tags) = 0; // what the player is like, to choose whom to notify
};

// Nobody notifies this version.
class NoPushService : public VantikBehaviour, public PushService, public StandIn {
public:
    void OnCreate() override { World().Provide<PushService>(*this); }
    void OnDestroy() override { World().Withdraw<PushService>(*this); }
    void SendTags(const Texts &tags) override {
        for (const auto &[name, value] : tags) Note(name + "=" + value);
    }
};

} // namespace Ordova
