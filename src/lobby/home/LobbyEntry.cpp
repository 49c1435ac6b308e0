#include "lobby/home/LobbyEntry.h"
#include "backend/Connectivity.h"
#include "backend/KeepAlive.h"
#include "backend/LoginCoordinator.h"
#include "backend/PopupQueueManager.h"
#include "backend/UnresolvedHttpRequestManager.h"
#include "backend/WebApiConnection.h"
#include "backend/contracts/AccountData.h"
#include "backend/contracts/ClaimedRewardData.h"
#include "backend/contracts/LoginData.h"
#include "backend/contracts/UserData.h"
#include "economy/LobbyPurchases.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/Localization.h"
#include "foundation/PlayerPrefConstants.h"
#include "lobby/AccountLinks.h"
#include "lobby/LobbyManager.h"
#include "lobby/home/MainPanel.h"
#include "lobby/RateUsPanel.h"
#include "social/DuelController.h"
#include "startup/services/OneSignalConnection.h"
#include "social/MailAlerts.h"
#include "social/NewsPanel.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void LobbyEntry::Begin(LobbyManager &lobbyManager) {
    mLobby = lobbyManager;
    WebApiConnection &connection = *mLobby->WebConnection;
    if (WebApiConnection::IsOfflineModeEnabled) {
        connection.LoadSavedData();
        mLobby->ActivateOfflineModeUI();
        GoOn();
        return ShowPopups();
    }
    if (connection.LobbyInitState != NewLobbyInitState::FirstTime) return ComeBack();
    LobbyFirstTime();
}

void LobbyEntry::LobbyFirstTime() {
    World().Get<KeepAlive>().PingServer();
    SendSetLobbySessionDataRequest({});
    mLobby->WebConnection->SendCustomAnalyticsEvent("Login", "Lobby");
    mLobby->SendEvent("SESSION_START", "SESSION_START", "SESSION_START", 1);
    if (mLobby->WebConnection->IsTutorialFinished) {
        ProcessPushNotifData();
        AddLoginRewardsToQueue();
        mLobby->WebConnection->PlayerData->UserData->UserSeasonProgressData.IsNewSeasonUser = false;
        if (NewsPanel::HasUnseenNews(World()))
            mLobby->WebConnection->PopupQueueManager->AddToQueue({.PanelType = PanelType::NewsPanel}, false);
    }
    World().Get<AccountLinks>().TellOfSuccess();
    UpdateData();
}

// A notification brought the player here: to a friend who challenges him, or to a gift.
void LobbyEntry::ProcessPushNotifData() {
    auto &opened = World().Get<OneSignalConnection>();
    if (!opened.DuelId.empty())
        return World().Get<DuelController>().AcceptDuel(std::exchange(opened.DuelId, ""));
    const std::string id = std::exchange(opened.PushNotifRewardId, "");
    if (id.empty()) return;
    mLobby->WebConnection->Post(Calls::GetPushNotifReward, id, this, [this, id](const auto &result) {
        WebApiConnection &connection = *mLobby->WebConnection;
        if (result.Succeeded()) {
            connection.UpdateUserCurrency(result.Data.FinalChips, result.Data.FinalGolds);
            connection.UpdateUserStars(int(result.Data.FinalStars));
            return mLobby->ShowRewards({result.Data.RewardDetailData});
        }
        if (result.Status == ResponseCode::RewardIsExpired)
            return mLobby->ShowMessageBox(
                {.Title = Localization::Localize("ID_Gifts"),
                 .Description = Localization::Localize("ID_ThisGiftLinkHasExpired")});
        World().Get<OneSignalConnection>().PushNotifRewardId = id; // asked for again at the next login
    });
}

void LobbyEntry::ComeBack() {
    mIsComingBack = true;
    mLobby->ShowLoadingOverlay(true);
    SendSetLobbySessionDataRequest([this] { SendGetUserDataRequest(); });
    After(
        LongestWait, [this] { UserDataUpdated(); }, "longest wait");
}

void LobbyEntry::SendSetLobbySessionDataRequest(std::function<void()> answered) {
    const WebApiConnection &connection = *mLobby->WebConnection;
    const SettingsManager &settings = *connection.SettingsManager;
    LobbySessionDataRequest report;
    report.SessionDataId = connection.PlayerData->LoginData->UserSessionId;
    report.LoadTime = float(connection.LoadingTime);
    report.VideoSetting = settings.VideoSettings();
    report.MusicSetting = float(settings.MusicVolume());
    report.SfxSetting = settings.IsSfxActive();
    mLobby->WebConnection->Post(Calls::SetLobbySession, report, this, [answered](const auto &) {
        if (answered) answered();
    });
}

void LobbyEntry::SendGetUserDataRequest() {
    if (WebApiConnection::IsOfflineModeEnabled || std::exchange(mIsAsking, true)) return;
    // The record shall tell of the last match, too.
    World().Get<UnresolvedHttpRequestManager>().BeginUnresolvedHttpRequestQueue();
    Start([this]() -> Engine::Routine {
        while (!World().Get<UnresolvedHttpRequestManager>().AreHttpRequestsResolved)
            co_await Engine::NextFrame();
        AskForRecord();
    });
}

void LobbyEntry::AskForRecord() {
    mLobby->WebConnection->Post(Calls::GetUserData, this, [this](const auto &result) {
        constexpr double askAgain = 2; // seconds
        mIsAsking = false;
        if (!result.Succeeded()) {
            if (World().Get<Connectivity>().IsOffline) mLobby->ShowLoadingOverlay(false);
            After(askAgain, [this] { SendGetUserDataRequest(); });
            return;
        }
        WebApiConnection &connection = *mLobby->WebConnection;
        connection.SetUserData(result.Data);
        connection.PlayerData->UserScore = connection.PlayerData->OpponentScore = 0;
        connection.PlayerData->PlayerOnlineState = PlayerOnlineState::Available;
        connection.SaveUserData();
        mLobby->UpdateTopBar();
        World().Get<KeepAlive>().PingServer();
        OnUserDataUpdated();
        AskForRating();
        UserDataUpdated();
    });
}

void LobbyEntry::UserDataUpdated() {
    if (!std::exchange(mIsComingBack, false)) return;
    Stop("longest wait");
    mLobby->ShowLoadingOverlay(false);
    GoOn();
    UpdateData();
}

void LobbyEntry::GoOn() {
    const auto go = [](const std::function<void()> &way) {
        if (way) way();
    };
    switch (mLobby->WebConnection->LobbyInitState) {
    case NewLobbyInitState::ContinueRanked: go(ContinueRanked); break;
    case NewLobbyInitState::Challenge: go(ContinueChallenge); break;
    case NewLobbyInitState::ChallengeFailed: go(ChallengeFailed); break;
    default: break;
    }
}

void LobbyEntry::UpdateData() {
    WebApiConnection &connection = *mLobby->WebConnection;
    UserData &user = *connection.PlayerData->UserData;
    PopupQueueManager &popups = *connection.PopupQueueManager;
    mLobby->UpdateTopBar();
    gameObject().Find<MailAlerts>()->UpdateNews();
    for (const TrophyItemData &trophy : std::exchange(user.EarnedTrophies, {}))
        popups.AddToQueue({.PanelType = PanelType::TrophyEarnedPanel,
                           .ItemDetailData = ItemDetailData{.TrophyItemData = trophy}},
                          false);
    popups.AddToQueue(PanelType::ExpiredItemsPanel, std::exchange(user.ExpiredItemList, {}), false);
    ShowPopups();
}

// Not before the screen is open that they are to lie on.
void LobbyEntry::ShowPopups() {
    PopupQueueManager &popups = *mLobby->WebConnection->PopupQueueManager;
    popups.SetLobbyManagerReference(*mLobby);
    popups.EngagePopupQueue();
    World().Get<LobbyPurchases>().CheckRechargeableItems();
}

void LobbyEntry::AddLoginRewardsToQueue() {
    WebApiConnection &connection = *mLobby->WebConnection;
    if (!connection.IsTutorialFinished) return;
    connection.PopupQueueManager->AddToQueue(
        PanelType::RewardPopup, std::exchange(connection.PlayerData->UserData->RewardItems, {}), false);
}

void LobbyEntry::AskForRating() {
    const WebApiConnection &connection = *mLobby->WebConnection;
    PopupQueueManager &popups = *connection.PopupQueueManager;
    const auto isQueued = [](const PopupQueueItem &item) { return item.PanelType == PanelType::RateUs; };
    if (connection.PlayerData->UserData->IsRateUsProposalActive && !connection.Config.AppLink.empty() &&
        RateUsPanel::IsTime(World().Get<Engine::PreferenceStore>(), std::chrono::system_clock::now()) &&
        std::ranges::none_of(popups.PopupQueue, isQueued))
        popups.AddToQueue({.PanelType = PanelType::RateUs}, false);
}

} // namespace UI
} // namespace Ordova
