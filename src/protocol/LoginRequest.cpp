#include "protocol/LoginRequest.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void GuestLoginData::List(Engine::RecordFields &fields) {
    fields.Add<&GuestLoginData::DeviceId>();
}

void GoogleLoginData::List(Engine::RecordFields &fields) {
    using R = GoogleLoginData;
    fields.Add<&R::AccessToken, &R::Email, &R::GoogleId>();
}

void FBLoginData::List(Engine::RecordFields &fields) {
    using R = FBLoginData;
    fields.Add<&R::AccessToken, &R::AccessTokenExpire, &R::FBId>();
}

void LoginRequest::List(Engine::RecordFields &fields) {
    using R = LoginRequest;
    fields.Add<&R::Platform, &R::LoginProvider, &R::FBLoginData, &R::GoogleLoginData, &R::GuestLoginData,
               &R::Source, &R::ClientVersion, &R::CPUInfo, &R::RAM, &R::OS, &R::GPUInfo, &R::ShaderLevel,
               &R::GPURAM, &R::WindowResolution, &R::FullScreenResolution, &R::RefreshRate, &R::DeviceId,
               &R::DeviceModel, &R::DeviceName, &R::Publisher, &R::MainVersion, &R::SubVersion,
               &R::LinkAccount, &R::LastLanguageSetting, &R::LastApplicationType>();
    fields.AddAs<&LoginRequest::EngineVersion>("UnityVersion");
}

} // namespace OrdovaService
