#pragma once
#include "backend/Calls.h"
#include "backend/PlayerData.h"
#include "backend/PopupQueueManager.h"
#include "backend/RequestPipeline.h"
#include "backend/ResponseResult.h"
#include "backend/WebConfig.h"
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
// scenes, for the whole run, with the services that share this object.
class WebApiConnection : public VantikBehaviour {
public:
    static inline bool IsOfflineModeEnabled = true;

    WebConfig Config; // at first there is no backend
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

    template <class T>
    using AnswerHandler = std::function<void(const OrdovaService::ResponseResult<T> &)>;
    // Asks the backend. The answer comes on a later frame, exactly once, unless the owner is gone by then; a
    // failure on the way is an answer with the status Fail.
    template <class Request, class Answer>
    void Post(const OrdovaService::Call<Request, Answer> &call, const std::type_identity_t<Request> &request,
              Engine::Ref<Engine::Component> owner, std::type_identity_t<AnswerHandler<Answer>> handler,
              std::string requestId = RequestPipeline::NewRequestId()) {
        const auto take = [this, handler = std::move(handler)](const std::string *body) {
            OrdovaService::ResponseResult<Answer> result;
            if (body) {
                result.Status = OrdovaService::ResponseCode::Success; // when it names none
                if (!Engine::ReadValue(Engine::TypeOf<decltype(result)>(), &result, *body)) return false;
            }
            World().Guard("an answer", [&] { handler(result); });
            return true;
        };
        World().Get<RequestPipeline>().PostData(call.Path, Engine::WriteJson(request), owner, take,
                                                std::move(requestId));
    }
    // Tells the backend something, whatever it answers.
    template <class Request, class Answer>
    void Post(const OrdovaService::Call<Request, Answer> &call,
              const std::type_identity_t<Request> &request) {
        Post(call, request, this, [](const auto &) {});
    }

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
    void OnDestroy() override;

private:
    void OnLaterFrame(std::function<void()> action);
};

} // namespace Ordova
