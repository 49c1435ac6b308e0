#include "startup/LoadingManager.h"
#include "backend/Connectivity.h"
#include "backend/ServerAtHome.h"
#include "backend/ServerFile.h"
#include "backend/UnresolvedHttpRequestManager.h"
#include "backend/VantikUrlManager.h"
#include "backend/WebApiConnection.h"
#include "engine/core/SceneManager.h"
#include "engine/storage/PreferenceStore.h"
#include "engine/ui/Canvas.h"
#include "foundation/EnumNames.h"
#include "foundation/FormatText.h"
#include "foundation/IngameAudioManager.h"
#include "foundation/Localization.h"
#include "foundation/PlayerPrefConstants.h"
#include "foundation/ui/VantikInputManager.h"
#include "home/LobbyScene.h"
#include "lobby/AccountLinks.h"
#include "lobby/Disciplines.h"
#include "lobby/InterfaceSounds.h"
#include "lobby/MessageBoxPanel.h"
#include "lobby/TableBackdrop.h"
#include "outside_services/OrdovaAnalytics.h"
#include "outside_services/PermissionManager.h"
#include "startup/LoadingView.h"
#include "startup/login/GuestConnection.h"
#include <ctime>

namespace Ordova {
inline namespace UI {
using OrdovaService::ResponseCode;

void LoadingManager::Initialize() {
    WebConnection = World().FindComponent<WebApiConnection>();
    WebConnection->EndSession();
    mBegan = World().RealTime();
    mSounds = AddInterfaceSounds(gameObject(), WebConnection.Get());
    auto &keys = gameObject().Add<VantikInputManager>();
    keys.PlayMouseOver = [this] { PlaySound(SoundType::MouseOver, false); };
    keys.OnBack = [this] {
        AskToQuit(!mIsAskedToQuit);
        return true;
    };
    Begin(PanelType::Main);
    mView = Find<LoadingView>();
    BindLogins();
    auto &login = World().Get<LoginCoordinator>();
    login.LoginRequestSent.Add(this, [this] { mView->SetStatus("ID_ConnectingToServer"); });
    login.LoginSuccess.Add(this, &LoadingManager::WebApiConnection_LoginSuccess);
    login.LoginFailed.Add(this, &LoadingManager::WebApiConnection_LoginFailed);
    login.MergeOffered.Add(this, &LoadingManager::OfferMerge);
    login.LoginTimeout.Add(this, &LoadingManager::SayThatNobodyAnswers);
    login.GameDataResponseReceived.Add(this, [this] { mIsGameDataReceived = true; });
    AskForPermissions();
}

// Only devices that leave it to their players have any to ask for.
void LoadingManager::AskForPermissions() {
    auto &permissions = World().Get<PermissionManager>();
    if (permissions.IsAllPermissionsGranted()) return CheckLoginPanel();
    permissions.OnAllPermissionAccepted.Add(this, [this, &permissions] {
        permissions.OnAllPermissionAccepted.Remove(this); // others ask for theirs later
        permissions.OnPermissionRefused.Remove(this);
        permissions.OnNeverAskAgainSetted.Remove(this);
        CheckLoginPanel();
    });
    const auto ask = [&permissions] { permissions.RequestPermissions(); };
    const auto explain = [this, &permissions, ask] {
        Explain("ID_Warning", Say("ID_PermissionErrorDescription"),
                {{Say("ID_OpenSettings"),
                  [&permissions, ask] {
                      permissions.GoToAndroidAppSettings();
                      ask();
                  },
                  MessageBoxButtonData::Yellow},
                 {Say("ID_Retry"), ask}});
    };
    permissions.OnPermissionRefused.Add(this, explain);
    permissions.OnNeverAskAgainSetted.Add(this, explain);
    ask();
}

void LoadingManager::ShowMessageBox(const MessageBoxData &data) {
    Open(&MessageBoxPanel::Fill, data);
}

void LoadingManager::PlaySound(SoundType sound, bool normalSoundVolume) {
    mSounds->PlaySound(sound, normalSoundVolume);
}

void LoadingManager::CheckLoginPanel() {
    if (WebApiConnection::IsOfflineModeEnabled) return;
    if (const auto file = LostGuestIdentity()) {
        const auto beginAnew = [this] {
            GuestIdentity();
            CheckLoginPanel();
        };
        return Ask(
            {.Title = Say("ID_Warning"),
             .Description = FormatText(Say("ID_GuestIsLost"), file->string()),
             .Buttons = {{Say("ID_Exit"), Quit, MessageBoxButtonData::Yellow}, {Say("ID_Ok"), beginAnew}}},
            0);
    }
    if (std::exchange(World().Get<LoginCoordinator>().HasLoggedOut, false)) return ShowLoginPanel();
    auto &store = World().Get<Engine::PreferenceStore>();
    for (const auto provider : {LoginProvider::Google, LoginProvider::Facebook})
        if (store.Text(PlayerPrefConstants::PREFS_LINK_ACCOUNT_PROVIDER) == NameOfMember(provider)) {
            store.Delete(PlayerPrefConstants::PREFS_LINK_ACCOUNT_PROVIDER);
            CountLoginPanel(); // he chose in the lobby what it offers
            World().Get<LoginCoordinator>().BeginLoginTimer();
            return World().Get<LoginCoordinator>().SendLoginRequest(provider, true);
        }
    const int64_t saved = store.Int(PlayerPrefConstants::VersionedLoginKey(), -1);
    World().Get<LoginCoordinator>().InitLoginProvider(saved < 0 ? LoginProvider::Google
                                                                : LoginProvider(saved));
}

void LoadingManager::BindLogins() {
    const auto bind = [this](Engine::Button &button, LoginProvider provider, const char *event) {
        button.Clicked.Add(Engine::Ref<Engine::Component>(this), [this, provider, event] {
            PlaySound(SoundType::MenuClick, true);
            mView->ShowLogins(false);
            if (auto *statistics = World().Try<OrdovaAnalytics>()) {
                statistics->SendEvent("Login", std::string(NameOfMember(provider)), "Clicked", 1);
                statistics->TrackSimpleEvent(event);
                statistics->SendCustomEvent(event, {});
            }
            World().Get<LoginCoordinator>().InitLoginProvider(provider);
            WebConnection->SendCustomAnalyticsEvent("Login", "Clicked");
        });
    };
    bind(*mView->View.Google, LoginProvider::Google, "SIGN_UP_WITH_GOOGLE");
    bind(*mView->View.Facebook, LoginProvider::Facebook, "SIGN_UP_WITH_FACEBOOK");
    bind(*mView->View.Guest, LoginProvider::Guest, "SIGN_UP_AS_GUEST");
}

void LoadingManager::ShowLoginPanel() {
    const auto exists = [this](LoginProvider provider) {
        const ILoginConnection *way = World().Get<LoginCoordinator>().ConnectionOf(provider);
        return way && way->IsAvailable();
    };
    mView->View.Google->Object().SetActive(exists(LoginProvider::Google));
    mView->View.Facebook->Object().SetActive(exists(LoginProvider::Facebook));
    mView->ShowLogins(true);
    CountLoginPanel();
}
void LoadingManager::CountLoginPanel() {
    SendEvent("Login", "ShowedLoginPanel", "", 1);
}

void LoadingManager::WebApiConnection_LoginSuccess() {
    mProblem.reset(); // it succeeded after all
    ShowWhatWaits();
    mView->SetStatus("");
    mView->SetProgress(0.5);
    auto &login = World().Get<LoginCoordinator>();
    // A guest who only stands in for an account doesn't replace it: the next start tries that one again.
    if (!mIsFallback) login.SaveLoginProviderToPrefs(login.CurrentLoginProvider);
    WebConnection->SaveUserData();
    World().Get<UnresolvedHttpRequestManager>().BeginUnresolvedHttpRequestQueue();
}

// ---- What can go wrong ----

void LoadingManager::Explain(const char *title, const std::string &description,
                             std::vector<MessageBoxButtonData> buttons, size_t cross) {
    mView->SetStatus("ID_LoginFailed");
    Ask({.Title = Say(title), .Description = description, .Buttons = std::move(buttons)}, cross);
}
void LoadingManager::Ask(MessageBoxData question, std::optional<size_t> cross) {
    for (MessageBoxButtonData &button : question.Buttons)
        button.ClickEvent = [this, action = std::move(button.ClickEvent)] {
            mProblem.reset();
            action();
        };
    if (cross) question.CloseAction = question.Buttons[*cross].ClickEvent;
    mProblem = std::move(question);
    ShowWhatWaits();
}

// The account that he signed in with has been used before, and so has this device's.
void LoadingManager::OfferMerge() {
    auto &login = World().Get<LoginCoordinator>();
    const auto answer = [&login](bool approved) {
        return [&login, approved] { login.SendMergeRequest(approved); };
    };
    MessageBoxData question{
        .Title = Say("ID_LinkAccountTitle"),
        .Description = FormatText(Say("ID_LinkNewAccountDescription"),
                                  LoginCoordinator::GetProviderLocalizedName(login.CurrentLoginProvider)),
        .Buttons = {{Say("ID_NewAccount"), answer(false), MessageBoxButtonData::Yellow},
                    {Say("ID_LinkAccountButton"), answer(true)}}};
    AccountLinks::ShowReward(World(), question);
    Ask(std::move(question), {});
}

void LoadingManager::ShowWhatWaits() {
    if (mIsAskedToQuit)
        ShowMessageBox({.Title = Say("ID_Exit"),
                        .Description = Say("ID_ConfirmQuitOrdova"),
                        .Buttons = {{Say("ID_Exit"), Quit, MessageBoxButtonData::Yellow},
                                    {Say("ID_Cancel"), [this] { AskToQuit(false); }}}});
    else if (mProblem)
        ShowMessageBox(*mProblem);
    else
        CloseAllPopups();
}
void LoadingManager::AskToQuit(bool ask) {
    if (mLoadingLevel) return;
    mIsAskedToQuit = ask;
    ShowWhatWaits();
}

static MessageBoxButtonData Outlined(MessageBoxButtonData button) {
    button.ColorType = MessageBoxButtonData::Yellow;
    return button;
}
MessageBoxButtonData LoadingManager::ToPlayOffline() {
    return {Say("ID_PlayOffline"), [this] { PlayOffline(); }};
}
MessageBoxButtonData LoadingManager::ToTryAgain() {
    return {Say("ID_Retry"), [this] { RetryBackendLogin(); }};
}

void LoadingManager::WebApiConnection_LoginFailed(ResponseCode code,
                                                  std::optional<LoginProviderError> providerError,
                                                  std::optional<Engine::DateTime> maintenanceTime) {
    const MessageBoxButtonData offline = Outlined(ToPlayOffline()), again = ToTryAgain();
    mProvider = World().Get<LoginCoordinator>().CurrentLoginProvider;

    if (code == ResponseCode::BackendMaintenance) {
        if (!maintenanceTime || *maintenanceTime < std::chrono::system_clock::now())
            return Explain("ID_BackendMaintenanceHeader", Say("ID_BackendMaintenanceNow"), {offline, again});
        const std::time_t end = std::chrono::system_clock::to_time_t(*maintenanceTime);
        char clock[8] = "";
        std::strftime(clock, sizeof clock, "%H:%M", std::localtime(&end));
        return Explain("ID_BackendMaintenanceHeader", FormatText(Say("ID_BackendMaintenanceContent"), clock),
                       {offline, again});
    }
    if (code == ResponseCode::ClientOutDated)
        return Explain(
            "ID_WrongClientVersion", Say("ID_WrongClientVersionUpdate"),
            {offline,
             {Say(WebConnection->Config.AppLink.empty() ? "ID_Exit" : "ID_Ok"), [this] { RestartGame(); }}},
            0);
    const bool isLoggedIn = bool(WebConnection->PlayerData->LoginData); // what failed came later
    if (!isLoggedIn && (mProvider == LoginProvider::Google || mProvider == LoginProvider::Apple)) {
        mIsFallback = true;
        return World().Get<LoginCoordinator>().InitLoginProvider(LoginProvider::Guest);
    }
    if (providerError == LoginProviderError::FacebookLoginCanceled) return ShowLoginPanel();
    if (code == ResponseCode::UserIsBanned || code == ResponseCode::UserSuspended)
        return Explain("ID_LoginFailed", Say("ID_UserIsBanned"),
                       {Outlined({Say("ID_Exit"), Quit}), ToPlayOffline()});
    if (code == ResponseCode::UserNotFound || code == ResponseCode::LoginIsNotApproved)
        return Explain("ID_LoginFailed", Say("ID_AccountIsUnknown"), {offline, again});
    SayThatNobodyAnswers();
}

void LoadingManager::SayThatNobodyAnswers() {
    mProvider = World().Get<LoginCoordinator>().CurrentLoginProvider;
    const std::vector ways{Outlined(ToPlayOffline()), ToTryAgain()};
    if (const char *trouble = World().Get<ServerAtHome>().Trouble) {
        const std::string progress = OrdovaService::ServerFile::Folder() / "world.db";
        return Explain("ID_LoginFailed", FormatText(Say(trouble), progress), ways);
    }
    if (const auto &line = World().Get<Connectivity>(); line.IsOffline || !line.HasNetwork())
        return Explain("ID_NoConnectionTitle", Say("ID_NoConnectionDescription"),
                       {Outlined(ToTryAgain()), ToPlayOffline()});
    Explain("ID_LoginFailed", Say("ID_LoginFailedDescription"), ways);
}

void LoadingManager::RetryBackendLogin() {
    WebConnection->EndSession(); // what is still under way of the last try
    mView->SetStatus("ID_Initializing");
    World().Get<LoginCoordinator>().InitLoginProvider(mProvider);
}

void LoadingManager::RestartGame() {
    World().Get<VantikUrlManager>().OpenStorePage();
    Quit();
}

void LoadingManager::PlayOffline() {
    WebApiConnection::IsOfflineModeEnabled = true;
    WebConnection->EndSession();
    mView->SetStatus("ID_LoadingTitle");
}

// ---- On to the lobby ----

bool LoadingManager::IsReady() const {
    if (WebApiConnection::IsOfflineModeEnabled) return true;
    return mIsGameDataReceived && World().Get<UnresolvedHttpRequestManager>().AreHttpRequestsResolved;
}

void LoadingManager::OnFrame() {
    if (mIsAskedToQuit || mProblem) World().Get<LoginCoordinator>().HoldLoginTimer();
    if (!mIsAskedToQuit && !mLoadingLevel && IsReady()) LoadLobby();
}

void LoadingManager::LoadLobby() {
    mLoadingLevel = true;
    WebConnection->LoadingTime = World().RealTime() - mBegan;
    mView->SetProgress(1);
    World().Get<Engine::SceneManager>().Load(LobbySceneName);
}

} // namespace UI

void RegisterLoadingScene(Engine::SceneManager &scenes, std::function<void()> quit) {
    scenes.Register(LoadingSceneName, [quit](Engine::SceneObject &root) {
        root.Child("TableBackdrop").Add<TableBackdrop>().Show(TableAtHome(root.World()));
        Engine::SceneObject &canvas = root.Child("LoadingUICanvas");
        canvas.Add<Engine::Canvas>();
        auto &loading = canvas.Add<LoadingManager>();
        loading.Quit = quit;
        PanelRegistry panels;
        panels.Add<LoadingView>(PanelType::Main);
        panels.Add<MessageBoxPanel>(PanelType::MessageBox);
        loading.RegisterPanels(panels);
        loading.Initialize();
    });
}

} // namespace Ordova
