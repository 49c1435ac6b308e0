/*
 * Lists the fields of a login and of the answer that carries it. The header only declares
 * UserData, so its definition is included here.
 */
#include "protocol/LoginData.h"
#include "engine/storage/Record.h"
#include "protocol/UserData.h"

namespace OrdovaService {

void LoginData::List(Engine::RecordFields &fields) {
    using R = LoginData;
    fields.Add<&R::Token, &R::UserSessionId, &R::IsNewUser, &R::UserIp, &R::IsAdmin, &R::IsGuest,
               &R::PushNotifId, &R::Platform, &R::TournamentTierData, &R::MiniGamesData,
               &R::TutorialShopDefinitionId, &R::PayingUser, &R::IsFirstLoginAfterMerge, &R::SeasonData,
               &R::AssetBundleVersion, &R::RoomAssetBundleVersion, &R::KnowsRepeats>();
}

// The pointers start as null, so a part that the answer left out has to be checked for before use.
void LoginResponse::List(Engine::RecordFields &fields) {
    using R = LoginResponse;
    fields.Add<&R::LoginData, &R::UserData, &R::MaintenanceTime, &R::MergeRewardData>();
}

} // namespace OrdovaService
