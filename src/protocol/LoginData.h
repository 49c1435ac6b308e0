#pragma once
#include "protocol/MiniGamesData.h"
#include "protocol/SeasonData.h"
#include "protocol/TournamentData.h"
#include <memory>

namespace OrdovaService {
struct UserData;

// What a login gives for as long as it lasts.
struct LoginData {
    std::string Token; // sent with every later request
    Guid UserSessionId = NoGuid;
    bool IsNewUser = false; // the login made the account
    std::string UserIp;
    bool IsAdmin = false, IsGuest = false;
    std::string PushNotifId; // as the backend knows it
    Ordova::Platform Platform = Ordova::Platform::Android;
    std::vector<OrdovaService::TournamentTierData> TournamentTierData;
    OrdovaService::MiniGamesData MiniGamesData;
    std::string TutorialShopDefinitionId;
    bool PayingUser = false; // has ever paid real money
    bool IsFirstLoginAfterMerge = false;
    OrdovaService::SeasonData SeasonData;
    int AssetBundleVersion = 0, RoomAssetBundleVersion = 0; // of what the content host hands out
    // The backend recognises what comes again: a request by its "X-Request-Id", which it answers as the first
    // time, and UserDataAgain. Without this, whatever may have been carried out is never sent twice.
    bool KnowsRepeats = false;

    static void List(Engine::RecordFields &fields);
};

struct LoginResponse { // of logins and merges
    std::shared_ptr<OrdovaService::LoginData> LoginData;
    std::shared_ptr<OrdovaService::UserData> UserData;
    std::optional<DateTime> MaintenanceTime;         // with BackendMaintenance
    std::shared_ptr<ItemDetailData> MergeRewardData; // thanks for merging two accounts

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
