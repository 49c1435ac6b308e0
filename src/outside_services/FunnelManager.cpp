/*
 * Reports to the statistics how far players get, in two ways. OnFrame watches the player's state
 * and sends each change under the funnels that list it, as often as it happens.
 * SendClientEngineFunnel sends a step only if it is higher than the one stored in the preferences,
 * so the device tells it at most once; OnStart, the login events and ScreenShown feed it. Launch
 * and quit are sent as events of their own, and everything passes through Send, except for what
 * goes straight to OrdovaAnalytics.
 */
#include "outside_services/FunnelManager.h"
#include "backend/Connectivity.h"
#include "backend/KeepAlive.h"
#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "engine/storage/PreferenceStore.h"
#include "foundation/EnumNames.h"
#include "foundation/Logger.h"
#include "foundation/PlayerPrefConstants.h"
#include "foundation/ui/PanelType.h"
#include "outside_services/OrdovaAnalytics.h"
#include <algorithm>
#include <string_view>
#include <utility>
#include <vector>

namespace Ordova {
using PlayerPrefConstants::PREFS_CLIENT_ENGINE_FUNNEL;
using PlayerPrefConstants::PREFS_CLIENT_FUNNEL;

namespace {
template <class T>
struct Step {
    T Value;
    std::string_view Name;
};
// The type follows from the value, so this one template serves PlayerState and ClientFunnel alike.
template <auto Value>
constexpr Step<decltype(Value)> Of{Value,
                                   FindEnumName<Value>()}; // their numbers are too high for NameOfMember

struct Funnel {
    const char *Name;
    std::vector<Step<PlayerState>> Steps;
};
using enum PlayerState;
// A state may stand in several funnels: a change to Loading sends three events, one to
// TutorialSeen just one. The order within a funnel isn't checked when a step is sent.
const Funnel Funnels[] = {
    {"HighConversionFunnel",
     {Of<Loading>, Of<LoginComplete>, Of<TutorialStart>, Of<FindingMatch>, Of<LoadingRoom>, Of<Ingame>,
      Of<MatchResult>}},
    {"BallShootTutorialFunnel",
     {Of<Loading>, Of<LoginComplete>, Of<TutorialStart>, Of<TutorialSeen>, Of<TutorialBallPotted>}},
    {"MainTutorialFunnel",
     {Of<Loading>, Of<LoginComplete>, Of<TutorialStart>, Of<FindingMatch>, Of<LoadingRoom>, Of<Ingame>,
      Of<MatchResult>}}};

using enum ClientFunnel;
// Each value of ClientFunnel has its entry here. A new one needs one too, as
// SendClientEngineFunnel relies on finding the step and its name.
constexpr Step<ClientFunnel> ClientSteps[] = {Of<GameInited>,
                                              Of<InitStarted>,
                                              Of<Inited>,
                                              Of<ClientFunnel::LoginSuccess>,
                                              Of<LoginRequestSent>,
                                              Of<LoggedIn>,
                                              Of<InLobby>,
                                              Of<InPlayPanel>,
                                              Of<InSoloPanel>,
                                              Of<InVersusAIGameTypeSelect>,
                                              Of<InGameTypeSelect>,
                                              Of<InCategorySelection>,
                                              Of<InStepSelection>,
                                              Of<InBetSelection>,
                                              Of<InRankedProgress>,
                                              Of<ActivePressed>,
                                              Of<LoadingGame>,
                                              Of<InPractice>,
                                              Of<InPracticeHit>,
                                              Of<InChallenge>,
                                              Of<InChallengeHit>,
                                              Of<WaitingForOpponent>,
                                              Of<InGame>,
                                              Of<InGameHit>,
                                              Of<FinishedChallenge>,
                                              Of<FinishedGame>};

// Lobby screens that count as a step. A panel that isn't listed sends nothing.
constexpr std::pair<PanelType, ClientFunnel> Screens[] = {{PanelType::Main, InLobby},
                                                          {PanelType::Play, InPlayPanel},
                                                          {PanelType::ChooseSinglePlayerMode, InSoloPanel},
                                                          {PanelType::DuelChooseGameMode, InGameTypeSelect},
                                                          {PanelType::Challenges, InCategorySelection},
                                                          {PanelType::ChallangeSteps, InStepSelection},
                                                          {PanelType::TournamentEntry, InBetSelection},
                                                          {PanelType::RoundEntry, InRankedProgress},
                                                          {PanelType::FindingOpponent, ActivePressed}};
} // namespace

void FunnelManager::OnStart() {
    mBegan = World().RealTime();
    Send("applaunch", {{"IsNewUser", IsNewUser()}});
    if (auto *statistics = World().Try<OrdovaAnalytics>()) statistics->TrackSimpleEvent("applaunch");
    // Steps must be sent in rising order, as a higher one shuts out those below it. On a new
    // device 0, 10 and at the end of this method 20 get through; on the next launch at least 20 is
    // stored, and all three are dropped.
    SendClientEngineFunnel(GameInited);
    SendClientEngineFunnel(InitStarted);
    auto &login = World().Get<LoginCoordinator>();
    login.LoginRequestSent.Add(this, [this] { // only who is signed in at his provider gets here
        // Two steps for one event, the lower first: if 40 went before 30, 30 would never be sent.
        SendClientEngineFunnel(ClientFunnel::LoginSuccess);
        SendClientEngineFunnel(LoginRequestSent);
    });
    login.LoginSuccess.Add(this, [this] { SendClientEngineFunnel(LoggedIn); });
    World().Get<KeepAlive>().OnPing.Add(this, [this](PlayerOnlineState state) {
        // Each ping reports the online state's name as if it were a screen. The service is looked
        // up anew each time, so it may be absent.
        if (auto *statistics = World().Try<OrdovaAnalytics>())
            statistics->SendScreen(std::string(NameOfMember(state)));
    });
    SendClientEngineFunnel(Inited);
}
void FunnelManager::AppQuitEvent() {
    // Whole seconds since OnStart, split without leading zeros: 3725 gives "1:2:5". Full days are
    // cut off, so 90000 seconds, a day and an hour, give "1:0:0".
    const int time = int(World().RealTime() - mBegan), minute = 60, hour = 60 * minute, day = 24 * hour;
    const std::string clock = std::to_string(time % day / hour) + ":" + std::to_string(time % hour / minute) +
                              ":" + std::to_string(time % minute);
    Send("appQuit", {{"Time", clock}, {"IsNewUser", IsNewUser()}});
}

std::string FunnelManager::IsNewUser() const {
    return Object().Find<WebApiConnection>()->IsNewUser ? "1" : "0";
}
void FunnelManager::Send(const std::string &name,
                         const std::map<std::string, std::string> &attributes) const {
    // Without a service the event is dropped in silence.
    if (auto *statistics = World().Try<OrdovaAnalytics>()) statistics->SendCustomEvent(name, attributes);
}

void FunnelManager::OnFrame() {
    const PlayerState state = Object().Find<WebApiConnection>()->PlayerData->PlayerState;
    // mLastState is empty at first and so differs from every state: the first one is told too. The
    // exchange remembers the new state in the same step, so one that stays is sent once and not in
    // each frame.
    if (state != std::exchange(mLastState, state)) SendPlayerStateToFunnels(state);
}

// ---- Steps ----

void FunnelManager::SendPlayerStateToFunnels(PlayerState state) {
    bool isKnown = false;
    // No stop at the first match, as each funnel that has the state gets its own event.
    for (const Funnel &funnel : Funnels) {
        const auto step = std::ranges::find(funnel.Steps, state, &Step<PlayerState>::Value);
        if (step == funnel.Steps.end()) continue;
        Send(funnel.Name, {{"Action", std::string(step->Name)}});
        isKnown = true;
    }
    // Not every state is a step of a funnel, so this is no error and leaves just a line in the
    // log.
    if (!isKnown)
        Logger::Log("No funnel has the player's state " + std::to_string(int(state)), LogLevel::Debug_5);
}

// Sends a step if it is beyond the furthest one stored. With 60 stored, 90 is sent and stored; a
// later 70 or a second 90 is dropped, so steps that were jumped over stay untold.
void FunnelManager::SendClientEngineFunnel(ClientFunnel step) {
    auto &store = World().Get<Engine::PreferenceStore>();
    const auto known = std::ranges::find(ClientSteps, step, &Step<ClientFunnel>::Value);
    // Offline nothing is stored either, so the step can still be told when it is reached again
    // online. The default of -1 lies below the first step, 0, which would otherwise count as told.
    if (WebApiConnection::IsOfflineModeEnabled || World().Get<Connectivity>().IsOffline ||
        store.Int(PREFS_CLIENT_ENGINE_FUNNEL, -1) >= int(step))
        return;
    // Stored whether or not there is a service to take the event: without one, the step counts as
    // told all the same.
    store.SetInt(PREFS_CLIENT_ENGINE_FUNNEL, int(step));
    store.Save();
    Send(PREFS_CLIENT_FUNNEL, {{"Action", std::string(known->Name)}});
}

void FunnelManager::ScreenShown(const std::string &panelType) {
    // The panel comes as text and is compared with the names of the enum's values, so renaming a
    // PanelType means changing what callers pass.
    for (const auto &[screen, step] : Screens)
        if (NameOf(screen) == panelType) SendClientEngineFunnel(step);
}

} // namespace Ordova
