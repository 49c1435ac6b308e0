/*
 * Connects the push service with the backend. The device's id and the player's login data may come
 * in either order, so SendMobilePushData is called on both occasions and does nothing until both
 * are there. Each game data response also sends the player's tags to the service. An opened
 * notification is unpacked into the public fields.
 */
#include "outside_services/OneSignalConnection.h"
#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "foundation/EnumNames.h"
#include "foundation/ODCommonConstants.h"
#include "outside_services/PushService.h"
#include "protocol/AccountData.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"

namespace Ordova {

void OneSignalConnection::OnCreate() {
    RootService::OnCreate();
    auto &service = World().Get<PushService>();
    service.NotificationOpened = [this](const auto &data) { HandleNotificationOpened(data); };
    service.IdsAvailable = [this](const std::string &id, const std::string &token) {
        // An empty id is ignored and leaves an earlier one in place.
        if (id.empty()) return;
        PushNotifId = id;
        PushNotifToken = token;
        SendMobilePushData();
    };
    World().Get<LoginCoordinator>().GameDataResponseReceived.Add(this, [this] {
        SendMobilePushData();
        SendTags();
    });
}

void OneSignalConnection::HandleNotificationOpened(const std::map<std::string, std::string> &data) {
    // A missing key reads as "", so it counts the same as an empty value.
    const auto value = [&data](const char *key) {
        const auto found = data.find(key);
        return found == data.end() ? "" : found->second;
    };
    OpenFromPush = true;
    // A challenge goes first: if the data holds a reward as well, the reward is passed over.
    if (!value("duelId").empty()) {
        DuelId = value("duelId");
        OpponentElo = value("opponentElo");
    } else if (const std::string id = value("pushNotifRewardId"); !id.empty()) {
        // Only a different reward can be claimed again. Opening the same notification twice leaves
        // a claimed one claimed.
        if (id != PushNotifRewardId) ODCommonConstants::IsPushNotificationRewardClaimed = false;
        PushNotifRewardId = id;
    }
}

void OneSignalConnection::SendMobilePushData() {
    auto &connection = *Object().Find<WebApiConnection>();
    const auto &login = connection.PlayerData->LoginData;
    if (!login || PushNotifId.empty() || login->PushNotifId == PushNotifId) return;
    // Noted here before the backend answers, so a further call with the same login data doesn't
    // post it again.
    login->PushNotifId = PushNotifId;
    connection.Post(OrdovaService::Calls::UpdatePushNotifId, {PushNotifId, PushNotifToken});
}

// Needs UserData and LoginData, so it is called when the game data has come.
void OneSignalConnection::SendTags() {
    const PlayerData &player = *Object().Find<WebApiConnection>()->PlayerData;
    const OrdovaService::UserData &user = *player.UserData;
    const auto yes = [](bool is) { return is ? "Yes" : "No"; };
    PushService::Texts tags{
        {"Level", std::to_string(user.GetLevel())},
        {"Elo", std::to_string(int(user.Elo))},
        {"PayingUser", yes(player.LoginData->PayingUser)},
        {"Chips", std::to_string(user.Chips)},
        {"Gold", std::to_string(user.Gold)},
        {"VantikPassPlayer", yes(user.UserSeasonProgressData.IsVantikPassPlayer)},
        {"TotalStarsGained", std::to_string(user.UserSeasonProgressData.TotalStarsGained)},
        {"Login provider", std::string(NameOfMember(World().Get<LoginCoordinator>().CurrentLoginProvider))}};
    // These three are left out when they don't apply, instead of being sent empty.
    if (player.LoginData->IsAdmin) tags["Role"] = "Admin";
    if (!user.Location.empty()) tags["Country"] = user.Location;
    if (user.DivisionData) tags["Division"] = user.DivisionData->DivisionName;
    World().Get<PushService>().SendTags(tags);
}

} // namespace Ordova
