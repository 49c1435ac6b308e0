#include "match/V2VantikGameManager.h"
#include "backend/KeepAlive.h"
#include "backend/WebApiConnection.h"
#include "engine/core/SceneManager.h"
#include "engine/core/World.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/Extensions.h"
#include "foundation/IngameAudioManager.h"
#include "foundation/Localization.h"
#include "foundation/Logger.h"
#include "foundation/SettingsManager.h"
#include "match/MatchAgent.h"
#include "match/Rooms.h"
#include "match/TableTask.h"
#include "match/V2MultiSessionClient.h"
#include "match/V2PlayerInfo.h"
#include "match/states/AddMatchStates.h"
#include "protocol/UserData.h"
#include "protocol/live/GameConstants.h"
#include "table/CaromBallTrace.h"
#include "table/TableData.h"
#include "table/TableLayers.h"
#include "table/V2Ball.h"
#include "table/V2BallIndicatorController.h"
#include "table/V2CameraManager.h"
#include "table/V2Instantiator.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaNetwork;

void V2VantikGameManager::OnCreate() {
    WebConnection = World().FindComponent<WebApiConnection>();
    SettingsManager &settings = GameSettingsManager();
    settings.IngameSfxMuted.Add(this, [this](bool mute) {
        GameAudioManager->SetMute(AudioSourceType::Sfx, mute);
        GameAudioManager->SetMute(AudioSourceType::UI, mute);
    });
    settings.BallTraceChanged.Add(this, [this](bool active) {
        GameCameraManager->SetActiveLayerAllCamera(TableLayers::BallTrace, active);
    });
    SetUpClocks();
    Screen->Initialize();
}

SettingsManager &V2VantikGameManager::GameSettingsManager() const {
    return *WebConnection->SettingsManager;
}

void V2VantikGameManager::OnStart() {
    Start(SetUpMatch());
}

void V2VantikGameManager::OnFrame() {
    if (!IsGameStarted) return;
    ChargeAbsence(World().RealFrameTime());
    HoldClocks();
    GameStateManager->Update();
}

// ---- From the empty scene to the first turn ----

static uint64_t RackSeed(const std::string &matchId) {
    return matchId == OrdovaService::NoGuid ? Engine::Random::Bits() : TableData::RackSeed(matchId);
}

Engine::Routine V2VantikGameManager::SetUpMatch() {
    constexpr double AskAgain = 0.1; // seconds
    Screen->SetInfoMessageNoWait(Localization::Localize("ID_LoadingWait"), "...", -1, true);
    const double began = World().RealTime();
    After(GameConstants::MenuButtonPopTime, [this] { Screen->SetMenuButtonInteraction(true); });

    auto &scenes = World().Get<Engine::SceneManager>();
    const std::string room = RoomScene(ClientConnection->MatchData().User->RoomId);
    while (!scenes.CanLoad(room)) co_await Engine::RealSeconds(AskAgain);
    const auto loading = scenes.Load(room, Engine::SceneManager::LoadMode::Additive);
    while (!loading->Done) co_await Engine::RealSeconds(AskAgain);

    Screen->SetInfoMessageNoWait("", "", 0, false);
    TableInstantiator->InstantiateTable(ClientConnection->MatchData().GameType,
                                        RackSeed(ClientConnection->MatchData().MatchId));
    InitClient();
    const bool isLate = World().RealTime() - began >= GameConstants::MenuButtonPopTime;
    Screen->SetMenuButtonInteraction(!IsTutorial || isLate); // a lesson is seen first
    const double asked = std::exchange(WebConnection->RoomLoadStartTime, {}).value_or(began);
    if (WebConnection->PlayerData->LoginData && !WebApiConnection::IsOfflineModeEnabled) {
        WebConnection->SendCustomAnalyticsEvent("LoadingRoom", "Room is loaded");
        WebConnection->Post(OrdovaService::Calls::LogRoomLoadTime, World().RealTime() - asked);
    }

    co_await Engine::EndOfFrame();
    co_await Engine::EndOfFrame();
    SettingsManager &settings = GameSettingsManager();
    settings.ApplyIngameSpecialEffectSoundMute(false);
    settings.ApplyIngameSfxMute(!settings.IsSfxActive());
    settings.ApplyVideoSettings(settings.VideoSettings());
    GameCameraManager->SetActiveLayerAllCamera(TableLayers::BallTrace, IsBallTraceShown());
}

bool V2VantikGameManager::IsBallTraceShown() const {
    return IsPractice || GameSettingsManager().IsBallTraceActive();
}

void V2VantikGameManager::InitClient() {
    const OrdovaService::MatchData &match = ClientConnection->MatchData();
    TheGameType = match.GameType;
    TheMatchType = match.MatchType;
    IsPractice = TheMatchType == MatchType::Practice;
    IsTutorial = TheMatchType == MatchType::Tutorial;
    IsChallenge = TheMatchType == MatchType::SoloChallenge;
    IsVersusAI = TheMatchType == MatchType::VersusAI;
    IsHotseat = TheMatchType == MatchType::Hotseat;
    WebConnection->LobbyInitState = IsTutorial    ? NewLobbyInitState::FromTutorial
                                    : IsChallenge ? NewLobbyInitState::Challenge
                                                  : NewLobbyInitState::Normal;

    ClientConnection->OpenLine(IsOnline()); // its answer starts the game
}

void V2VantikGameManager::StartGame(const StartSettingsData &settings) {
    if (!SeatPlayers(settings)) {
        Logger::LogError(IsSinglePlayer() ? "Client type not set!" : "Client type not set from server.");
        ClientConnection->ReturnToLobby();
        return;
    }
    if (!IsSinglePlayer())
        for (const auto &player : {LeftPlayerInfo, RightPlayerInfo}) player->Init();
    Screen->InitGui();
    WireTable();
    ChooseRules();
    if (IsVersusAI && BuildAgent) Agent = BuildAgent(*this);
    if (BuildTask) Task = BuildTask(*this);
    AddMatchStates(*this);
    CrossPlatformInput::EnableInput();
    GameStateManager->StartState(0);
    GameStateManager->StartGlobalStates();
    TellThatHePlays();
    IsGameStarted = true;
}

// Friends see it at once.
void V2VantikGameManager::TellThatHePlays() {
    PlayerData &player = *WebConnection->PlayerData;
    player.PlayerOnlineState = PlayerOnlineState::Busy;
    player.GameType = TheGameType;
    player.Bet = ClientConnection->MatchData().Bet;
    World().Get<KeepAlive>().PingServer();
}

// ---- Small services ----

void V2VantikGameManager::HandleObjectiveProgress(GameType game, OrdovaService::ObjectiveType objective) {
    if (IsAgainstPerson()) WebConnection->HandleObjectiveProgress(game, objective);
}

MatchLine &V2VantikGameManager::Line() const {
    return ClientConnection->Line();
}

bool V2VantikGameManager::IsNewUser() const {
    return GamePlayerManager && GamePlayerManager->ThisPlayer()->VantikUserData->XP == 0;
}

bool V2VantikGameManager::IsOpponentNewUser() const {
    return GamePlayerManager && GamePlayerManager->OtherPlayer() &&
           GamePlayerManager->OtherPlayer()->VantikUserData->XP == 0;
}

void V2VantikGameManager::ShowViewName(const std::string &name, double seconds) {
    Screen->SetPassingMessage(name, seconds);
}

const ControlLesson &V2VantikGameManager::Lesson() const {
    return Screen->Lesson();
}

void V2VantikGameManager::SendPlayerState(PlayerState state) {
    WebConnection->SendPlayerState(state);
}

void V2VantikGameManager::SendChatMessage(const std::string &message, bool isQuickChat) {
    constexpr int LongestMessage = 150; // characters
    if (WebConnection->PlayerData->UserData->Silent) return;
    Line().SendChatMessage(OtherExtensions::Truncate(message, LongestMessage), isQuickChat);
}

void V2VantikGameManager::UpdateUserItems(const SessionItemData &p1ItemData,
                                          const SessionItemData &p2ItemData) {
    GamePlayerManager->GetPlayerWithType(ClientType::Player1)->UpdateUserItem(p1ItemData);
    GamePlayerManager->GetPlayerWithType(ClientType::Player2)->UpdateUserItem(p2ItemData);
    const bool isFirst = GamePlayerManager->ThisPlayer()->PlayerType == ClientType::Player1;
    const SessionItemData &own = isFirst ? p1ItemData : p2ItemData;
    WebConnection->UpdateUserCurrency(own.Chips, own.Gold);
    Screen->SetItemModifiers();
    Screen->UpdateItemStats();
}

void V2VantikGameManager::GetMatchScoreOfferResponse(bool accepted, int energyNeeded) {
    const int score = Screen->GetMatchScoreOfferResponse(accepted, energyNeeded);
    ShouldANewScoreUpdateRequest = true;
    if (accepted && PocketlessGameType() && score > 0) GamePlayerManager->SetMatchScore(score);
}

bool V2VantikGameManager::IsThisUser(const std::string &userId) const {
    return GamePlayerManager && GamePlayerManager->ThisPlayer()->PlayerId() == userId;
}

ClientType V2VantikGameManager::GetClientType(const std::string &userId) const {
    if (!GamePlayerManager) return ClientType::Undefined;
    for (const V2VantikPlayer *player : {GamePlayerManager->ThisPlayer(), GamePlayerManager->OtherPlayer()})
        if (player && player->PlayerId() == userId) return player->PlayerType;
    return ClientType::Undefined;
}

} // namespace UI
} // namespace Ordova
