#pragma once
#include "backend/RootService.h"
#include <map>

namespace Ordova {

// Makes the device known for notifications, and keeps what an opened one asked for until the lobby reads it.
class OneSignalConnection : public RootService<OneSignalConnection> {
public:
    bool OpenFromPush = false;               // the game was opened by a notification
    std::string PushNotifId, PushNotifToken; // the device's; empty until they are known
    std::string DuelId, OpponentElo;         // a friend's challenge
    std::string PushNotifRewardId;           // a reward to collect, or the last one

    void OnCreate() override;

private:
    void HandleNotificationOpened(const std::map<std::string, std::string> &data);
    void SendMobilePushData(); // tells the backend and the service what they don't know yet
    void SendTags();
};

} // namespace Ordova
