/*
 * Lists the fields of a chat message as it is sent, answered and received; PlayerId names the
 * other side in both directions, and FriendStateData is absent unless the friend was away.
 */
#include "protocol/ChatData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void ChatMessageRequest::List(Engine::RecordFields &fields) {
    fields.Add<&ChatMessageRequest::PlayerId, &ChatMessageRequest::Message>();
}

void ChatMessageResponse::List(Engine::RecordFields &fields) {
    fields.Add<&ChatMessageResponse::FriendStateData>();
}

void ReceivedChatMessageData::List(Engine::RecordFields &fields) {
    fields.Add<&ReceivedChatMessageData::PlayerId, &ReceivedChatMessageData::Message>();
}

} // namespace OrdovaService
