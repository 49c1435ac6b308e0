#pragma once
#include "foundation/BackendTypes.h"
#include "protocol/Basics.h"

// What is reported or asked about an account and its session.
namespace OrdovaService {

struct MergeAccountRequest { // the player's answer to the question whether to merge two accounts
    bool MergeApproved = false;
    std::string DeviceId; // the guest's secret

    static void List(Engine::RecordFields &fields);
};

struct CheckRegisteredAccountRequest {
    std::string SocialNetworkAccountID; // at the provider
    Ordova::LoginProvider Provider = Ordova::LoginProvider::Guest;

    static void List(Engine::RecordFields &fields);
};
struct CheckRegisteredAccountResponse {
    bool IsAccountRegistered = false;

    static void List(Engine::RecordFields &fields);
};

struct LobbySessionDataRequest { // each time the lobby is entered
    Guid SessionDataId = NoGuid; // LoginData::UserSessionId
    std::string UserBrowser, UserBrowserName, UserBrowserVersion;
    float LoadTime = 0; // seconds
    int VideoSetting = 0;
    float MusicSetting = 0; // volume
    bool SfxSetting = false;

    static void List(Engine::RecordFields &fields);
};

// Asks for the player's record, as GetUserData::Usual does, when the answer to the last question got lost.
// Only for a backend that says so: LoginData::KnowsRepeats.
inline constexpr char UserDataAgain[] = "getuserdata again";

struct PushNotifRequest {
    std::string PushNotifId, PushNotifToken;

    static void List(Engine::RecordFields &fields);
};

struct ReferralUserRewardRequest { // rewards who invited this player
    std::string UserId, ShortId;

    static void List(Engine::RecordFields &fields);
};

struct TutorialModuleRequest {
    int TutorialState = 0; // one flag of it
    bool IsSkipped = false;

    static void List(Engine::RecordFields &fields);
};
struct TutorialModuleResponse {
    int TutorialState = 0; // all flags

    static void List(Engine::RecordFields &fields);
};

struct CustomAnalyticsDataRequest {
    std::string DeviceId, Platform, Category, Value;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
