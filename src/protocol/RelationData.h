#pragma once
#include "protocol/LeagueData.h"
#include <map>
#include <vector>

// Friends, and who asks to be one.
namespace OrdovaService {

struct VantikRelationData { // another player, as this one stands to him
    std::string UserId;
    std::string UserName, Surname, DisplayName; // the last is shown
    std::string DivisionName;
    Ordova::PlayerOnlineState PlayerOnlineState = Ordova::PlayerOnlineState::Offline;
    Ordova::VantikRelationType VantikRelationType = Ordova::VantikRelationType::RequestFriend;
    std::string PushNotifId, FacebookId, GoogleId, AppleId;
    double Elo = 0;
    int Level = 0;
    bool FlagShown = false;
    std::string Location; // country, for the flag
    std::string ImageUrl;

    static void List(Engine::RecordFields &fields);
};

// Asks for a friend or accepts one (AddOrAccept of RequestFriend or Friend), or ends it.
struct VantikRelationRequest {
    std::string RelationUserId;
    std::optional<std::string> RelationShortId; // instead, when a player typed it
    Ordova::VantikRelationType RelationStatus = Ordova::VantikRelationType::RequestFriend;
    Ordova::RelationRequestType RequestType = Ordova::RelationRequestType::AddOrAccept;

    static void List(Engine::RecordFields &fields);
};
struct VantikRelationResponse {
    std::vector<VantikRelationData> VantikRelationItems; // all of them, after the change
    bool IsFriend(const std::string &userId) const;

    static void List(Engine::RecordFields &fields);
};

struct UpdateProviderVantikRelationRequest {                 // who of these friends elsewhere plays, too?
    std::map<std::string, std::vector<std::string>> UserIds; // by the names of LoginProvider

    static void List(Engine::RecordFields &fields);
};

struct FriendsRankingData {
    std::vector<LeagueUserData> RankingPlayers; // with the player himself

    static void List(Engine::RecordFields &fields);
};

struct FriendStateUpdateData { // pushed
    std::string UserId;
    Ordova::PlayerOnlineState CurrentState = Ordova::PlayerOnlineState::Offline;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
