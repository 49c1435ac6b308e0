#pragma once
#include "backend/RootService.h"
#include "protocol/PlayerState.h"
#include <map>
#include <optional>
#include <string>

namespace Ordova {

// How far somebody has come with this game on this device.
enum class ClientFunnel {
    GameInited = 0,
    InitStarted = 10,
    Inited = 20,
    LoginSuccess = 30,
    LoginRequestSent = 40,
    LoggedIn = 50,
    InLobby = 60,
    InPlayPanel = 70,
    InSoloPanel = 73,
    InVersusAIGameTypeSelect = 76,
    InGameTypeSelect = 80,
    InCategorySelection = 82,
    InStepSelection = 84,
    InBetSelection = 86,
    InRankedProgress = 88,
    ActivePressed = 90,
    LoadingGame = 100,
    InPractice = 110,
    InPracticeHit = 120,
    InChallenge = 130,
    InChallengeHit = 140,
    WaitingForOpponent = 150,
    InGame = 160,
    InGameHit = 170,
    FinishedChallenge = 177,
    FinishedGame = 180
};

// Tells the statistics where players get to and where they stop: when the game begins and ends, each step of
// a player's way, and how far this device has come. What happens in a match is told by MatchFunnel.
class FunnelManager : public RootService<FunnelManager> {
public:
    void SendPlayerStateToFunnels(PlayerState state); // under each funnel that has this step
    void SendClientEngineFunnel(ClientFunnel step);   // once a device, and never one before the last
    void ScreenShown(const std::string &panelType);   // of the lobby
    void AppQuitEvent();                              // the player leaves the game

    void OnStart() override;
    void OnFrame() override;

private:
    void Send(const std::string &name, const std::map<std::string, std::string> &attributes) const;
    std::string IsNewUser() const;

    double mBegan = 0;                     // moment of real time
    std::optional<PlayerState> mLastState; // that was told
};

} // namespace Ordova
