#pragma once
#include "foundation/VantikBehaviour.h"
#include <functional>
#include <string>

namespace Ordova {
inline namespace UI {
class LobbyManager;

// What happens when the lobby is entered, after a login and after each match: tells the backend, fetches the
// player's record anew, opens the screen that the match led to, and brings up what came meanwhile. Sits on
// the lobby's object.
class LobbyEntry : public VantikBehaviour {
public:
    // Seconds; then, or as soon as it is known that nobody answers, the last known record serves.
    static constexpr double LongestWait = 10;

    void Begin(LobbyManager &lobbyManager); // the home screen is there
    void OnFrame() override;

private:
    void LobbyFirstTime();
    void Welcome(); // with what waits for him, as soon as he is through the tutorial
    void ProcessPushNotifData();
    void AddLoginRewardsToQueue();
    void ComeBack();
    void SendSetLobbySessionDataRequest(std::function<void()> answered);
    void UserDataUpdated();
    void EndWait();      // after a match, once
    void GoOn();         // where the match led to
    void UpdateData();   // after each entry
    void AskForRating(); // if the game has a store's page, and the backend wants it
    void ShowPopups();

    Engine::Ref<LobbyManager> mLobby;
    bool mIsComingBack = false;
    std::string mAwaitedGift; // id; the backend was asked for it
};

} // namespace UI
} // namespace Ordova
