#pragma once
#include "server/Visit.h"

namespace OrdovaServer {

// Who is whose friend, and who asked to be.
struct Relations {
    static constexpr const char *Kind = "Relations"; // owner: the player

    std::vector<std::string> Friends;  // user ids. Each stands in the other's record, too
    std::vector<std::string> Requests; // of those who want to be his friend
    static void List(Engine::RecordFields &fields);
};

std::vector<std::string> FriendsOf(Visit &visit, const std::string &userId);
bool AreFriends(Visit &visit, const std::string &one, const std::string &other);
// Before anything that others see at once, such as messages and invitations. Refuses whoever floods them.
void CheckPace(Visit &visit);

} // namespace OrdovaServer
