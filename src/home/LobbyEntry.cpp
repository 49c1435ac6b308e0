#include "home/LobbyEntry.h"
#include "backend/Connectivity.h"
#include "backend/KeepAlive.h"
#include "backend/LoginCoordinator.h"
#include "backend/PopupQueueManager.h"
#include "backend/WebApiConnection.h"
#include "challenges/ChallangeStepsPanel.h"
#include "economy/LobbyPurchases.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/Localization.h"
#include "foundation/ODCommonConstants.h"
#include "foundation/PlayerPrefConstants.h"
#include "foundation/SettingsManager.h"
#include "home/MainPanel.h"
#include "home/PlayPanel.h"
#include "lobby/AccountLinks.h"
#include "lobby/LobbyManager.h"
#include "lobby/RateUsPanel.h"
#include "lobby/UserDataRefresh.h"
#include "outside_services/OneSignalConnection.h"
#include "outside_services/OrdovaAnalytics.h"
#include "protocol/AccountData.h"
#include "protocol/ClaimedRewardData.h"
#include "protocol/LoginData.h"
#include "protocol/UserData.h"
#include "social/DuelController.h"
#include "social/MailAlerts.h"
#include "social/NewsPanel.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

void LobbyEntry::Begin(LobbyManager &lobbyManager) {
    mLobby = lobbyManager;
    World().Get<UserDataRefresh>().OnUserDataUpdated.Add(this, &LobbyEntry::UserDataUpdated);
    WebApiConnection &connection = *mLobby->WebConnection;
    connection.SendCustomAnalyticsEvent("Login", "Lobby");
    if (WebApiConnection::IsOfflineModeEnabled) {
        connection.LoadSavedData();
        mLobby->ActivateOfflineModeUI();
        mLobby->Find<MainPanel>()->ActivateOfflineModeUI();
        GoOn();
        return ShowPopups();
    }
    if (connection.LobbyInitState != NewLobbyInitState::FirstTime) return ComeBack();
    LobbyFirstTime();
}

void LobbyEntry::LobbyFirstTime() {
    World().Get<KeepAlive>().PingServer();
    SendSetLobbySessionDataRequest({});
    if (auto *statistics = World().Try<OrdovaAnalytics>()) statistics->SendEvents("SESSION_START");
    Welcome();
    if (mLobby->WebConnection->IsTutorialFinished) {
        mLobby->WebConnection->PlayerData->UserData->UserSeasonProgressData.IsNewSeasonUser = false;
        if (NewsPanel::HasUnseenNews(World()))
            mLobby->WebConnection->PopupQueueManager->AddToQueue({.PanelType = PanelType::NewsPanel}, false);
    }
    World().Get<AccountLinks>().TellOfSuccess();
    UpdateData();
}

void LobbyEntry::Welcome() {
    if (!mLobby->WebConnection->IsTutorialFinished) return;
    ProcessPushNotifData();
    AddLoginRewardsToQueue();
}

// A notification brought the player here: to a friend who challenges him, or to a gift.
void LobbyEntry::ProcessPushNotifData() {
    auto &opened = World().Get<OneSignalConnection>();
    if (!opened.DuelId.empty())
        return World().Get<DuelController>().AcceptDuel(std::exchange(opened.DuelId, ""));
    const std::string id = opened.PushNotifRewardId;
    if (id.empty() || id == mAwaitedGift || ODCommonConstants::IsPushNotificationRewardClaimed) return;
    mAwaitedGift = id;
    mLobby->WebConnection->Post(Calls::GetPushNotifReward, id, this, [this, id](const auto &result) {
        if (result.Status == ResponseCode::Fail)
            return; // a new record follows at once: he asks at his next visit
        mAwaitedGift.clear();
        std::string &latest = World().Get<OneSignalConnection>().PushNotifRewardId;
        const bool isLatest = latest == id; // no other notification was opened meanwhile
        if (result.Succeeded()) {
            if (isLatest) ODCommonConstants::IsPushNotificationRewardClaimed = true;
            return mLobby->ShowRewards({result.Data.RewardDetailData});
        }
        if (result.Status != ResponseCode::RewardIsExpired) return; // asked for again with the next record
        if (isLatest) latest.clear();
        mLobby->ShowMessageBox({.Title = Localization::Localize("ID_Gifts"),
                                .Description = Localization::Localize("ID_ThisGiftLinkHasExpired")});
    });
}

void LobbyEntry::ComeBack() {
    mIsComingBack = true;
    mLobby->UpdateTopBar();
    mLobby->ShowLoadingOverlay(true);
    SendSetLobbySessionDataRequest([this] { World().Get<UserDataRefresh>().SendGetUserDataRequest(); });
    After(LongestWait, [this] { EndWait(); }, "longest wait");
}

void LobbyEntry::OnFrame() {
    if (mIsComingBack && World().Get<Connectivity>().IsOffline) EndWait();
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

void LobbyEntry::UserDataUpdated() {
    Welcome();
    WebApiConnection &connection = *mLobby->WebConnection;
    if (connection.IsTutorialFinished)
        connection.IsNewUser = connection.PlayerData->LoginData->IsNewUser = false;
    AskForRating();
    EndWait();
}

void LobbyEntry::EndWait() {
    if (!std::exchange(mIsComingBack, false)) return;
    Stop("longest wait");
    mLobby->ShowLoadingOverlay(false);
    GoOn();
    UpdateData();
}

void LobbyEntry::GoOn() {
    const WebApiConnection &connection = *mLobby->WebConnection;
    const auto &challenge = connection.PlayerData->SoloChallenge;
    switch (connection.LobbyInitState) {
    case NewLobbyInitState::ContinueRanked:
        mLobby->Find<PlayPanel>()->SetShowOption(PlayPanel::PlayPanelType::Ranked);
        return mLobby->Find<PlayPanel>()->ProcessGameTypeSelection(connection.LobbyInitStateGameType);
    case NewLobbyInitState::Challenge:
        if (challenge) mLobby->Open(&ChallangeStepsPanel::SetChallenge, challenge->ChallengeItemType);
        return;
    case NewLobbyInitState::ChallengeFailed:
        if (challenge) mLobby->Open(&ChallangeStepsPanel::SetNoTicketsLeft, challenge->ChallengeItemType);
        return;
    default: return;
    }
}

void LobbyEntry::UpdateData() {
    mLobby->UpdateTopBar();
    gameObject().Find<MailAlerts>()->UpdateNews();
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
    connection.PopupQueueManager->AddToQueue(
        PanelType::RewardPopup, std::exchange(connection.PlayerData->UserData->RewardItems, {}), false);
}

void LobbyEntry::AskForRating() {
    const WebApiConnection &connection = *mLobby->WebConnection;
    PopupQueueManager &popups = *connection.PopupQueueManager;
    const auto isQueued = [](const PopupQueueItem &item) { return item.PanelType == PanelType::RateUs; };
    if (connection.PlayerData->UserData->IsRateUsProposalActive && !connection.Config.AppLink.empty() &&
        RateUsPanel::IsTime(World().Get<Engine::PreferenceStore>(), std::chrono::system_clock::now()) &&
        std::ranges::none_of(popups.PopupQueue, isQueued) &&
        !mLobby->IsPanelAlreadyInStack(PanelType::RateUs))
        popups.AddToQueue({.PanelType = PanelType::RateUs}, false);
}

} // namespace UI
} // namespace Ordova
