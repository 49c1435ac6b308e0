#pragma once
#include "backend/PlayerData.h"
#include "backend/ResponseResult.h"
#include "foundation/VantikBehaviour.h"
#include "backend/PopupQueueManager.h"
#include "foundation/SettingsManager.h"
#include <functional>

namespace Ordova {

// How the lobby is entered next.
enum class NewLobbyInitState {
    FirstTime = 0,
    Normal = 1,
    DuelFromIngame = 2,
    DuelFromLoading = 3,
    Challenge = 4,
    OfflineLobby = 5,
    ContinueRanked = 6,
    FromTutorial = 7,
    ChallengeFailed = 9
};

// The root of everything about the player and the backend. Lives on the object "WebConnection", outside all
// scenes, for the whole run. There is no backend yet: every request is answered with Fail.
class WebApiConnection : public VantikBehaviour {
public:
    static inline bool IsOfflineModeEnabled = true;

    std::unique_ptr<Ordova::PlayerData> PlayerData = std::make_unique<Ordova::PlayerData>();
    std::unique_ptr<Ordova::SettingsManager> SettingsManager;     // from OnCreate on
    std::unique_ptr<Ordova::PopupQueueManager> PopupQueueManager; // from OnCreate on
    std::shared_ptr<OrdovaService::UserData> AIOpponentUser; // the last one that GetRandomAIOpponent made
    bool IsAIOpponentFromDatabase = false; // the computer's player poses as a person, with a made-up profile
    bool IsNewUser = false;
    bool IsTutorialFinished = true;
    NewLobbyInitState LobbyInitState = NewLobbyInitState::FirstTime;
    GameType LobbyInitStateGameType = GameType::EightBall; // goes with ContinueRanked
    double LastestTimePlayerLosedFocus = 0;                // seconds of real time

    Engine::Event<> UserCurrencyUpdated;

    // Sends data as JSON to a path such as "user/result". The answer comes on a later frame, never at once.
    template <class Result, class Request>
    void PostData(const std::string & /*api*/, const Request & /*data*/,
                  std::function<void(const OrdovaService::ResponseResult<Result> &)> answer) {
        if (answer) OnLaterFrame([answer] { answer({{}, OrdovaService::ResponseCode::Fail}); });
    }

    void SendPlayerState(PlayerState state); // keeps the highest
    // An opponent for a match against the computer; kept in AIOpponentUser.
    std::shared_ptr<OrdovaService::UserData> GetRandomAIOpponent(bool isBotMatch);

    void OnCreate() override;

private:
    void OnLaterFrame(std::function<void()> action);
};

} // namespace Ordova
