#include "match_ui/InGameDetailedPlayerInfo.h"
#include "backend/PictureUrls.h"
#include "backend/WebApiConnection.h"
#include "engine/math/Random.h"
#include "engine/ui/Icon.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"
#include "foundation/ui/RemotePictures.h"
#include "match/V2MultiSessionClient.h"
#include "match/V2VantikGameManager.h"
#include "match/V2VantikPlayer.h"
#include "match_ui/IngameUIManager.h"
#include "match_ui/PlayerDetailsPanel.h"
#include "match_ui/purchases/IngamePurchases.h"
#include "outside_services/NotificationManager.h"
#include "player_ui/ProfileTagPanel.h"
#include "player_ui/V2DivisionManager.h"
#include "protocol/GameData.h"
#include "protocol/PlayerDetailData.h"
#include "protocol/RelationData.h"
#include "protocol/UserData.h"
#include "views/Fact.h"
#include "views/Looks.h"
#include "views/WornThing.h"
#include <algorithm>
#include <cmath>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

constexpr int FirstKind = int(ItemClassType::CueStick), LastKind = int(ItemClassType::Watch);

InGameDetailedPlayerInfo::InGameDetailedPlayerInfo(IngameUIManager &interface, Engine::SceneObject &parent)
    : mInterface(interface), mView(parent),
      mPlayerStatManager({mView.Power, mView.Spin, mView.Helper, mView.Time}) {
    mView.Root->Object().Add<RemotePictures>();
    mView.AddFriend->Clicked.Add(Engine::Ref<Engine::Component>(&interface),
                                 [this] { OnAddFriendButtonClicked(); });
    for (int kind = FirstKind; kind <= LastKind; ++kind) {
        const Views::WornThing &place = mPlaces.emplace_back(mView.Equipment->Object());
        place.Stage->Clicked.Add(Engine::Ref<Engine::Component>(&interface),
                                 [this, kind] { ShowItem(kind); });
    }
}

// nullptr: nothing of this kind.
static const UserItemData *Worn(const UserData &user, int kind) {
    const auto worn = std::ranges::find_if(user.UserItems, [kind](const UserItemData &item) {
        return item.Equipped && int(item.ItemData.ItemClass) == kind;
    });
    return worn == user.UserItems.end() ? nullptr : &*worn;
}

// Below the board, where the match can be played on.
void InGameDetailedPlayerInfo::ShowItem(int kind) {
    const V2VantikGameManager &match = *mInterface.GameManager;
    const UserItemData *worn = Worn(*mPlayer->VantikUserData, kind);
    if (!worn) return;
    mInterface.PlaySound(SoundType::MenuClick, true);
    mInterface.PlayerDetailsPanel->HidePanel();
    match.Object().Find<IngamePurchases>()->ShowItem(*worn, mPlayer == match.GamePlayerManager->ThisPlayer());
}

void InGameDetailedPlayerInfo::UpdateData(const V2VantikPlayer &player) {
    mPlayer = &player;
    const UserData &user = *player.VantikUserData;
    const WebApiConnection &connection = *mInterface.GameManager->WebConnection;
    PlayerDetailData detail = ProfileTagPanel::DetailOf(user);
    detail.DisplayName = mInterface.NameOf(player);
    ProfileTagPanel{mView.Name, mView.Level, mView.Face, mView.Flag}.InitData(detail);
    mView.Face->SetLook(Looks::Rival, &player == mInterface.GameManager->GamePlayerManager->OtherPlayer());

    const bool isPerson = player.Type != V2VantikPlayer::PlayerControllerType::AI;
    for (Engine::Widget *part :
         std::initializer_list<Engine::Widget *>{&*mView.Flag, &*mView.Level, &*mView.League,
                                                 &*mView.Equipment, &*mView.Strengths, &*mView.Facts})
        part->Object().SetActive(isPerson);
    const V2VantikGameManager &match = *mInterface.GameManager;
    mView.AddFriend->Object().SetActive(isPerson && &player == match.GamePlayerManager->OtherPlayer() &&
                                        !match.ClientConnection->MatchData().PlayingWithFriend);
    if (!isPerson) return mInterface.ShowFace(*mView.Face, player);

    mView.Elo->SetText(FormatText("{0} {1:n0}", Say("ID_Elo"), int(user.Elo)));
    const auto &divisions = connection.PlayerData->GameData->Divisions;
    if (const auto *division = V2DivisionManager::GetNearestDivision(divisions, user.Elo))
        mView.Division->Picture =
            V2DivisionManager::GetDivisionSprite(mInterface.World(), division->DivisionId);
    UpdateEquippedItems(user);
    UpdateStatistics(player);
}

// A made-up opponent can't be a friend; nobody learns of that.
void InGameDetailedPlayerInfo::OnAddFriendButtonClicked() {
    VantikRelationRequest request;
    request.RelationUserId = mPlayer->PlayerId();
    const bool isMadeUp = mPlayer->Type == V2VantikPlayer::PlayerControllerType::AIFromDatabase;
    mView.AddFriend->Interactable = false;
    mInterface.PlaySound(SoundType::Friend, true);
    mInterface.GameManager->WebConnection->Post(
        Calls::UpdateRelation, request, &mInterface, [this, isMadeUp](const auto &answer) {
            const bool isSent = answer.Succeeded() || isMadeUp;
            mView.AddFriend->Interactable = !isSent;
            if (!isSent) return mInterface.ShowErrorMessageBox();
            mView.AddFriend->Object().FindBelow<Engine::Icon>()->SetSign("check");
            const bool isFriend = answer.Succeeded() && answer.Data.IsFriend(mPlayer->PlayerId());
            if (auto *toasts = mInterface.World().Try<NotificationManager>())
                toasts->ShowNotification(
                    {Say(isFriend ? "ID_YouAreFriends" : "ID_AddedFriendChat"), mInterface.NameOf(*mPlayer)});
        });
}

// One place for each kind of equipment, in the kinds' order.
void InGameDetailedPlayerInfo::UpdateEquippedItems(const UserData &user) {
    mPlayerStatManager.UpdateEquipmentStats(user.UserItems);
    auto &pictures = *mView.Root->Object().Find<RemotePictures>();
    for (int kind = FirstKind; kind <= LastKind; ++kind) {
        const Views::WornThing &place = mPlaces[size_t(kind - FirstKind)];
        const UserItemData *worn = Worn(user, kind);
        place.Empty->Object().SetActive(!worn);
        place.Stage->Interactable = worn;
        if (worn) pictures.Show(*place.Picture, {HelperManager::GetImageUrl(worn->ItemData.ImageName)});
    }
}

// ---- Statistics ----

void InGameDetailedPlayerInfo::UpdateStatistics(const V2VantikPlayer &player) {
    if (mPlayerStatsReceived) return;
    if (player.Type == V2VantikPlayer::PlayerControllerType::AIFromDatabase) {
        constexpr int fewest = 100, most = 150;
        mPlayerStatsReceived = true;
        return ShowStatistics(
            GenerateRandomBotStats(player.VantikUserData->Elo, Engine::Random::Range(fewest, most)));
    }
    if (!mInterface.GameManager->WebConnection->PlayerData->LoginData) return; // nobody to ask
    PlayerStatisticsRequest request;
    request.UserId = player.PlayerId();
    request.GameType = mInterface.GameManager->TheGameType;
    mInterface.GameManager->WebConnection->Post(
        Calls::GetPlayerStatistics, request, &mInterface,
        [this](const ResponseResult<PlayerStatisticsResponse> &answer) {
            if (mPlayerStatsReceived) return; // asked twice: the panel was opened again meanwhile
            mPlayerStatsReceived =
                answer.Status == ResponseCode::Success && !answer.Data.PlayerStatistics.empty();
            if (mPlayerStatsReceived) ShowStatistics(answer.Data.PlayerStatistics.front().StatsData);
        });
}

void InGameDetailedPlayerInfo::ShowStatistics(const Statistics &statistics) {
    for (const auto &[key, value] : statistics) {
        const Views::Fact line(mView.Facts->Object());
        line.Key->SetKey(key);
        line.Value->SetText(Figure(value));
    }
}

InGameDetailedPlayerInfo::Statistics InGameDetailedPlayerInfo::GenerateRandomBotStats(double elo,
                                                                                      int played) {
    constexpr int matchesAnHour = 8;
    const double known = std::max(elo, 0.),
                 ratio = std::min(std::sqrt(known) + known / played * 2, 100.); // percent
    return {{"ID_WinRatio", FormatText("{0:n2} %", ratio)},
            {"ID_MatchesWon", std::to_string(int(std::nearbyint(played * ratio / 100)))},
            {"ID_MatchesPlayed", std::to_string(played)},
            {"ID_TotalPlayTime", std::to_string(played / matchesAnHour) + " h"}};
}

} // namespace UI
} // namespace Ordova
