#pragma once
#include "protocol/RelationData.h"

namespace OrdovaService {

// A typed message ends with a blank; any other is the number of a ready-made one.
struct ChatMessageRequest {
    std::string PlayerId; // the friend's
    std::string Message;

    static void List(Engine::RecordFields &fields);
};
struct ChatMessageResponse {
    std::optional<FriendStateUpdateData> FriendStateData; // the friend is away: nothing was delivered

    static void List(Engine::RecordFields &fields);
};

struct ReceivedChatMessageData { // pushed
    std::string PlayerId;        // the sender's
    std::string Message;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
