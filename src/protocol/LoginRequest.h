#pragma once
#include "foundation/BackendTypes.h"
#include "foundation/Languages.h"
#include "protocol/Basics.h"
#include <optional>
#include <vector>

// Who somebody is, as each provider of identities tells it. Those without a connection on this device (Steam,
// Game Center, consoles) are always absent.
namespace OrdovaService {

struct GuestLoginData {
    std::string DeviceId; // a secret of this installation, not the device's number

    static void List(Engine::RecordFields &fields);
};
struct GoogleLoginData {
    std::string AccessToken, Email, GoogleId;

    static void List(Engine::RecordFields &fields);
};
struct FBLoginData {
    std::string AccessToken;
    DateTime AccessTokenExpire;
    std::string FBId;

    static void List(Engine::RecordFields &fields);
};

// Logs in, or makes a new account. Its first lines are filled by the connection of the chosen provider.
struct LoginRequest {
    Ordova::Platform Platform = Ordova::Platform::NotSpecified;
    Ordova::LoginProvider LoginProvider = Ordova::LoginProvider::Guest;
    std::optional<OrdovaService::FBLoginData> FBLoginData;
    std::optional<OrdovaService::GoogleLoginData> GoogleLoginData;
    std::optional<OrdovaService::GuestLoginData> GuestLoginData;
    std::string Source; // "GuestAndroid"

    // What statistics want to know of the device.
    std::string ClientVersion;
    std::string CPUInfo; // "Name (8 threads)"
    int RAM = 0;         // megabytes
    std::string OS, GPUInfo;
    int ShaderLevel = 0;
    int GPURAM = 0;                                     // megabytes
    std::string WindowResolution, FullScreenResolution; // "1920x1080"
    int RefreshRate = 0;                                // Hz
    std::string EngineVersion;                          // travels as "UnityVersion"
    std::string DeviceId, DeviceModel, DeviceName;

    Ordova::Publisher Publisher = Ordova::Publisher::Quistel;
    int MainVersion = 0, SubVersion = 0; // of the protocol
    bool LinkAccount = false;            // adds the provider to the account that is logged in
    Ordova::LanguageSetting LastLanguageSetting = Ordova::LanguageSetting::English; // of a new user
    Ordova::VantikApplication LastApplicationType = Ordova::VantikApplication::CaromVantik;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
