#include "server/Presence.h"
#include "protocol/MatchRequest.h"
#include "protocol/RelationData.h"
#include "server/Duels.h"
#include "server/Friends.h"
#include "server/Pace.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <set>

namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::PlayerOnlineState;

namespace {
struct People { // by user id
    std::set<std::string> There, Busy;
    Pace Told;
};
} // namespace

PlayerOnlineState OnlineStateOf(Visit &visit, const std::string &userId) {
    const People &people = visit.TheWorld().Memory<People>();
    if (!people.There.contains(userId)) return PlayerOnlineState::Offline;
    return people.Busy.contains(userId) ? PlayerOnlineState::Busy : PlayerOnlineState::Available;
}

static void Change(Visit &visit, const std::string &userId, std::set<std::string> People::*which, bool isSo) {
    const PlayerOnlineState before = OnlineStateOf(visit, userId);
    auto &people = visit.TheWorld().Memory<People>().*which;
    if (isSo)
        people.insert(userId);
    else
        people.erase(userId);
    const PlayerOnlineState now = OnlineStateOf(visit, userId);
    if (now == before) return;
    if (now != PlayerOnlineState::Available) EndInviteOf(visit, userId);
    if (!visit.TheWorld().Memory<People>().Told.Allows(userId, visit.Now()))
        return; // nobody changes so often
    for (const std::string &friendId : FriendsOf(visit, userId))
        visit.Push(friendId, "OnFriendStateUpdated", FriendStateUpdateData{userId, now});
}

void ComeOrGo(Visit &visit, const std::string &userId, bool isThere) {
    Change(visit, userId, &People::There, isThere);
    Arrival arrival;
    if (isThere && visit.Exists(userId))
        visit.TheWorld().Answers.Complete(visit, visit.PlayerById(userId), arrival);
}

static std::string Ping(Visit &visit, const OnlinePlayersRequest &request) {
    Change(visit, visit.From().UserId, &People::Busy, request.PlayerOnlineState == PlayerOnlineState::Busy);
    return {};
}

void OpenPresence(Answers &answers) {
    answers.On(Calls::Ping, &Ping);
}

} // namespace OrdovaServer
