/*
 * Tells the record code which members of the account and session records belong to the data. Each
 * List names every member of its struct, so a member added to the header has to be added here too.
 */
#include "protocol/AccountData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

// MergeApproved starts as false, so a request that nobody filled in declines the merge.
void MergeAccountRequest::List(Engine::RecordFields &fields) {
    fields.Add<&MergeAccountRequest::MergeApproved, &MergeAccountRequest::DeviceId>();
}

// The ID means something only together with its Provider, which starts as Guest and has to be set
// with it.
void CheckRegisteredAccountRequest::List(Engine::RecordFields &fields) {
    fields.Add<&CheckRegisteredAccountRequest::SocialNetworkAccountID,
               &CheckRegisteredAccountRequest::Provider>();
}

void CheckRegisteredAccountResponse::List(Engine::RecordFields &fields) {
    fields.Add<&CheckRegisteredAccountResponse::IsAccountRegistered>();
}

// SessionDataId stays NoGuid until the caller copies the login's session id into it.
void LobbySessionDataRequest::List(Engine::RecordFields &fields) {
    using R = LobbySessionDataRequest;
    fields.Add<&R::SessionDataId, &R::UserBrowser, &R::UserBrowserName, &R::UserBrowserVersion, &R::LoadTime,
               &R::VideoSetting, &R::MusicSetting, &R::SfxSetting>();
}

void PushNotifRequest::List(Engine::RecordFields &fields) {
    fields.Add<&PushNotifRequest::PushNotifId, &PushNotifRequest::PushNotifToken>();
}

void ReferralUserRewardRequest::List(Engine::RecordFields &fields) {
    fields.Add<&ReferralUserRewardRequest::UserId, &ReferralUserRewardRequest::ShortId>();
}

void TutorialModuleRequest::List(Engine::RecordFields &fields) {
    fields.Add<&TutorialModuleRequest::TutorialState, &TutorialModuleRequest::IsSkipped>();
}

void TutorialModuleResponse::List(Engine::RecordFields &fields) {
    fields.Add<&TutorialModuleResponse::TutorialState>();
}

// All four are texts, so a number has to be turned into text before it goes into Value.
void CustomAnalyticsDataRequest::List(Engine::RecordFields &fields) {
    using R = CustomAnalyticsDataRequest;
    fields.Add<&R::DeviceId, &R::Platform, &R::Category, &R::Value>();
}

} // namespace OrdovaService
