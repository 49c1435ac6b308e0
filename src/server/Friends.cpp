/*
 * Handles friend requests, friendships and chat between friends. Each player has a Relations
 * record: a request stands only in the record of the player who was asked, a friendship in both.
 * UpdateRelation picks one of Ask, Accept, TakeBack and Part from the request and from what those
 * records already say, then answers with the caller's whole list. Whatever changes a friendship
 * must change both records, since AreFriends reads just one of them.
 */
#include "server/Friends.h"
#include "protocol/ChatData.h"
#include "protocol/MailBoxData.h"
#include "server/Mail.h"
#include "server/Pace.h"
#include "server/Presence.h"
#include "server/Subjects.h"
#include "server/World.h"
#include <algorithm>
#include <chrono>
#include <map>

// Friends, and what they write to each other.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::PlayerOnlineState;
using Ordova::RelationRequestType;
using Ordova::VantikRelationType;

// Compared with the size of the string, so letters that take several bytes in UTF-8 use it up
// sooner: 500 letters of two bytes each just fit.
constexpr size_t LongestMessage = 1000; // bytes

static bool Contains(const std::vector<std::string> &ids, const std::string &id) {
    return std::ranges::find(ids, id) != ids.end();
}
// Keeps ids unique, so adding the same friend twice leaves one entry.
static void Add(std::vector<std::string> &ids, const std::string &id) {
    if (!Contains(ids, id)) ids.push_back(id);
}

std::vector<std::string> FriendsOf(Visit &visit, const std::string &userId) {
    return visit.Of<Relations>(userId).Friends;
}
bool AreFriends(Visit &visit, const std::string &one, const std::string &other) {
    // One side is enough, because Accept and Part write both.
    return Contains(visit.Of<Relations>(one).Friends, other);
}

// The games themselves let fewer through.
void CheckPace(Visit &visit) {
    if (!visit.TheWorld().Memory<Pace>().Allows(visit.From().UserId, visit.Now()))
        throw Refused{ResponseCode::NotAllowed};
}

// What one player gets to see of another. The type isn't only passed on: it also decides whether
// the online state is filled in.
static VantikRelationData Describe(Visit &visit, const std::string &userId, VantikRelationType type) {
    const UserData &user = visit.PlayerById(userId).User;
    VantikRelationData data;
    data.UserId = userId;
    data.UserName = user.Name;
    data.Surname = user.Surname;
    data.DisplayName = user.DisplayName;
    if (user.DivisionData) data.DivisionName = user.DivisionData->DivisionName;
    // Whoever only asked isn't told whether the other is there, nor the other way round.
    if (type == VantikRelationType::Friend) data.PlayerOnlineState = OnlineStateOf(visit, userId);
    data.VantikRelationType = type;
    data.Elo = user.Elo;
    data.Level = user.GetLevel();
    data.FlagShown = user.FlagShown;
    data.Location = user.Location;
    data.ImageUrl = user.ImageUrl;
    return data;
}

static VantikRelationResponse AllOf(Visit &visit) {
    VantikRelationResponse answer;
    // A copy, so the loops don't depend on the stored record staying put while Describe looks up
    // other players.
    const Relations relations = visit.Mine<Relations>();
    for (const std::string &id : relations.Friends)
        answer.VantikRelationItems.push_back(Describe(visit, id, VantikRelationType::Friend));
    for (const std::string &id : relations.Requests)
        answer.VantikRelationItems.push_back(Describe(visit, id, VantikRelationType::RequestFriend));
    return answer;
}

static void SendLetter(Visit &visit, const std::string &to, const UserData &from, MailBoxItemType type) {
    UserMailBoxItemData letter;
    letter.ItemType = type;
    // Only the notification carries a second type. A friend request is told by its ItemType alone.
    if (type == MailBoxItemType::Notification)
        letter.NotificationMailBoxItemType = NotificationMailBoxItemType::FriendRequestAccepted;
    letter.DescriptionParameter = from.DisplayName;
    letter.RequesterUserId = from.UserId;
    letter.ItemImageUrl = from.ImageUrl;
    SendMail(visit, to, letter);
}

static void Ask(Visit &visit, const std::string &otherId) {
    const UserData &own = visit.Player().User;
    Relations &other = visit.Of<Relations>(otherId);
    // Stands before CheckPace, so a repeated request changes nothing, sends no second letter and
    // isn't counted against the sender's pace.
    if (Contains(other.Requests, own.UserId)) return; // once is enough
    CheckPace(visit);
    other.Requests.push_back(own.UserId);
    SendLetter(visit, otherId, own, MailBoxItemType::FriendRequest);
    visit.Push(otherId, "OnFriendRequestReceived",
               Describe(visit, own.UserId, VantikRelationType::RequestFriend));
}

// Called with either player as the one who was asked: to reject a request made to the caller, or
// from Accept for both directions. Nothing happens to the list when there is no such request.
static void TakeBack(Visit &visit, const std::string &userId, const std::string &requesterId) {
    std::erase(visit.Of<Relations>(userId).Requests, requesterId);
    TakeBackRequest(visit, userId, requesterId);
}

static void Accept(Visit &visit, const std::string &otherId) {
    const UserData &own = visit.Player().User;
    // Both directions are cleared, so when two players have asked each other, no request is left
    // over beside the friendship.
    TakeBack(visit, own.UserId, otherId);
    TakeBack(visit, otherId, own.UserId);
    Add(visit.Mine<Relations>().Friends, otherId);
    Add(visit.Of<Relations>(otherId).Friends, own.UserId);
    SendLetter(visit, otherId, own, MailBoxItemType::Notification);
}

static void Part(Visit &visit, const std::string &otherId) {
    const std::string &own = visit.From().UserId;
    // The number of erased ids tells whether they were friends. If not, the other's record stays
    // untouched and he hears nothing.
    if (!std::erase(visit.Mine<Relations>().Friends, otherId)) return;
    std::erase(visit.Of<Relations>(otherId).Friends, own);
    // Described as RequestFriend rather than Friend, which keeps the online state out of what a
    // former friend is sent.
    visit.Push(otherId, "OnFriendRemoved", Describe(visit, own, VantikRelationType::RequestFriend));
}

// Nobody becomes a friend whom the other hasn't asked. Ids of made-up opponents are nobody's.
static Reply<VantikRelationResponse> UpdateRelation(Visit &visit, const VantikRelationRequest &request) {
    const std::string &own = visit.From().UserId;
    // The short id counts only when no user id is given. It also decides the error: an unknown
    // short id answers UserNotFound, an unknown user id Fail.
    const std::string shortId = request.RelationShortId.value_or("");
    const std::string other =
        request.RelationUserId.empty() ? visit.FindUserId(shortId) : request.RelationUserId;
    if (!visit.Exists(other))
        return request.RelationUserId.empty() ? ResponseCode::UserNotFound : ResponseCode::Fail;
    if (other == own) return ResponseCode::NotAllowed;

    // The order of the cases matters. Removing comes first, so it works whatever the records say.
    // An open request from the other comes before Ask, so if A has asked B and B then asks A, they
    // become friends at once instead of both waiting.
    const bool isAsked = Contains(visit.Mine<Relations>().Requests, other);
    if (request.RequestType == RelationRequestType::RemoveOrReject)
        request.RelationStatus == VantikRelationType::Friend ? Part(visit, other)
                                                             : TakeBack(visit, own, other);
    else if (AreFriends(visit, own, other))
        ; // as it was
    else if (isAsked)
        Accept(visit, other);
    else if (request.RelationStatus == VantikRelationType::RequestFriend)
        Ask(visit, other);
    else
        return ResponseCode::NotAllowed;
    // The full list is built after the change, so the caller sees its result, also when nothing
    // had to be done.
    return AllOf(visit);
}

static ChatMessageResponse SendChatMessage(Visit &visit, const ChatMessageRequest &request) {
    const std::string &own = visit.From().UserId;
    if (!AreFriends(visit, own, request.PlayerId)) throw Refused{ResponseCode::NotAllowed};
    // Length and friendship are checked before CheckPace, so a message refused for either doesn't
    // reach the pace count.
    if (request.Message.empty() || request.Message.size() > LongestMessage)
        throw Refused{ResponseCode::NotAllowed};
    CheckPace(visit);
    // An offline friend is no error: the message isn't pushed, and the answer carries his state so
    // that the sender's game can show it.
    if (OnlineStateOf(visit, request.PlayerId) == PlayerOnlineState::Offline)
        return {FriendStateUpdateData{request.PlayerId, PlayerOnlineState::Offline}};
    visit.Push(request.PlayerId, "OnChatMessagesReceived", ReceivedChatMessageData{own, request.Message});
    return {};
}

void Relations::List(Engine::RecordFields &fields) {
    fields.Add<&Relations::Friends, &Relations::Requests>();
}

void OpenFriends(Answers &answers) {
    answers.On(Calls::GetRelations, [](Visit &visit, const std::string &) { return AllOf(visit); });
    answers.On(Calls::UpdateRelation, &UpdateRelation);
    answers.On(Calls::SendChatMessage, &SendChatMessage);
    answers.On(Calls::FindProviderFriends, // no network's account is linked to a player here
               [](Visit &visit, const UpdateProviderVantikRelationRequest &) { return AllOf(visit); });
}

} // namespace OrdovaServer
