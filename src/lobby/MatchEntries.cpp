#include "lobby/MatchEntries.h"
#include "backend/KeepAlive.h"
#include "backend/OwnedItems.h"
#include "backend/UnresolvedHttpRequestManager.h"
#include "backend/WebApiConnection.h"
#include "engine/core/SceneManager.h"
#include "lobby/Disciplines.h"
#include "lobby/LobbyManager.h"
#include "match/MatchScene.h"
#include "outside_services/OrdovaAnalytics.h"
#include "protocol/MatchData.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {
using namespace OrdovaService;

static constexpr int Room = 5; // the table's surroundings
static constexpr double Moment = 1, HandOff = 2;

void MatchEntries::OnCreate() {
    World().Provide(*this);
}
void MatchEntries::OnDestroy() {
    World().Withdraw(*this);
}

MatchEntries::Match MatchEntries::NewMatch(MatchType type, Bet bet) const {
    auto match = std::make_shared<MatchData>();
    match->User = World().Get<LobbyManager>().WebConnection->PlayerData->UserData;
    match->User->RoomId = Room;
    match->GameType = SelectedGameType;
    match->MatchType = type;
    match->Bet = bet;
    return match;
}

// For the statistics: whoever doesn't play against people.
static void SendPlayAgainstAIEvents(Engine::World &world) {
    if (auto *statistics = world.Try<OrdovaAnalytics>()) statistics->SendEvents("PLAY_AGAINST_AI");
}

void MatchEntries::EnterPractice() {
    SendPlayAgainstAIEvents(World());
    Enter(Moment, [this] { return NewMatch(MatchType::Practice, Bet::Casual); });
}

void MatchEntries::EnterLesson() {
    Enter(Moment, [this] { return NewMatch(MatchType::Tutorial, Bet::Casual); });
}

void MatchEntries::EnterHotseat() {
    SendPlayAgainstAIEvents(World());
    Enter(Moment, [this] {
        const Match match = NewMatch(MatchType::Hotseat, Bet::Casual);
        match->Opponent = std::make_shared<UserData>(*match->User);
        return match;
    });
}

void MatchEntries::EnterVersusAI() {
    SendPlayAgainstAIEvents(World());
    Enter(Moment, [this] {
        WebApiConnection &connection = *World().Get<LobbyManager>().WebConnection;
        const Match match = NewMatch(MatchType::VersusAI, Bet::Casual);
        match->Opponent = connection.GetRandomAIOpponent(true);
        return match;
    });
}

void MatchEntries::EnterVersusAI(const MatchResponse &response) {
    SendPlayAgainstAIEvents(World());
    Enter(Moment, [this, response] {
        WebApiConnection &connection = *World().Get<LobbyManager>().WebConnection;
        const Match match = NewMatch(MatchType::VersusAI, Bet::Ranked);
        match->IsAIOpponentFromDatabase = true;
        // The search has shown him already.
        match->Opponent = response.Opponent ? response.Opponent : connection.GetRandomAIOpponent(false);
        match->MatchId = response.MatchId;
        return match;
    });
}

void MatchEntries::EnterChallenge(std::shared_ptr<ChallengeGameData> challenge, bool isFree) {
    Enter(Moment, [this, challenge, isFree] {
        if (!isFree) World().Get<UnresolvedHttpRequestManager>().SendConsumeTicketRequest();
        World().Get<LobbyManager>().WebConnection->PlayerData->SoloChallenge = challenge;
        return NewMatch(MatchType::SoloChallenge, Bet::Casual);
    });
}

void MatchEntries::MatchAction(const MatchResponse &response) {
    SelectedGameType = response.GameType;
    Enter(HandOff, [this, response] {
        const Match match = NewMatch(response.MatchType, response.Bet);
        match->GameType = response.GameType;
        match->Opponent = response.Opponent;
        match->ServerAddress = response.ServerAddress;
        match->TcpPort = response.TcpPort;
        match->WebSocketPort = response.WebSocketPort;
        match->ServerIdentifier = response.ServerIdentifier;
        match->Password = response.ServerPassword;
        match->MatchId = response.MatchId;
        match->PlayingWithFriend = response.PlayingWithFriend;
        return match;
    });
}

void MatchEntries::Enter(double seconds, std::function<Match()> make) {
    World().Get<LobbyManager>().GoToPanel(PanelType::Transition);
    // Whoever accepted his invitation from now on would wait in vain.
    World().Get<LobbyManager>().WebConnection->PlayerData->PlayerOnlineState = PlayerOnlineState::Busy;
    World().Get<KeepAlive>().PingServer();
    After(seconds, [this, make = std::move(make)] { RefreshItems([this, make] { Load(make()); }); });
}

void MatchEntries::RefreshItems(std::function<void()> done) {
    auto &items = World().Get<OwnedItems>();
    items.IsInventoryDirty ? items.SendGetUserItemsRequest(this, std::move(done)) : done();
}

void MatchEntries::Load(Match match) {
    RememberTable(World(), match->GameType);
    WebApiConnection &connection = *World().Get<LobbyManager>().WebConnection;
    connection.PlayerData->MatchData = std::move(match);
    if (!WebApiConnection::IsOfflineModeEnabled) connection.RoomLoadStartTime = World().RealTime();
    World().Get<Engine::SceneManager>().Load(MatchSceneName);
}

} // namespace UI
} // namespace Ordova
