#include "social/ChatFlowController.h"
#include "backend/HubMessages.h"
#include "backend/LoginCoordinator.h"
#include "backend/WebApiConnection.h"
#include "foundation/Localization.h"
#include "foundation/PersonName.h"
#include "foundation/WordFilter.h"
#include "match/QuickChat.h"
#include "protocol/UserData.h"
#include <charconv>

namespace Ordova {
using namespace OrdovaService;

void ChatFlowController::OnCreate() {
    RootService::OnCreate();
    auto &hub = World().Get<HubMessages>();
    const std::string object = Object().Name;
    hub.Register<ReceivedChatMessageData>(
        object, "OnChatMessagesReceived", this,
        [this](const ReceivedChatMessageData &message) { OnChatMessagesReceived(message); });
    hub.Register<FriendStateUpdateData>(
        object, "OnFriendStateUpdated", this,
        [this](const FriendStateUpdateData &update) { FriendStateReceived(update); });
    hub.Register<VantikRelationData>(object, "OnFriendRemoved", this,
                                     [this](const VantikRelationData &former) {
                                         Forget(former.UserId);
                                         FriendRemoved(former.UserId);
                                     });
    hub.Register<VantikRelationData>(
        object, "OnFriendRequestReceived", this,
        [this](const VantikRelationData &person) { FriendRequestReceived(person); });
    World().Get<LoginCoordinator>().LoginSuccess.Add(this, &ChatFlowController::OnLogin);
}

void ChatFlowController::OnLogin() {
    const std::string &player = Object().Find<WebApiConnection>()->PlayerData->UserData->UserId;
    if (std::exchange(mPlayerId, player) == player) return; // he was only away
    mStorage.clear();
    mUnread.clear();
    UnreadChanged();
}

void ChatFlowController::Forget(const std::string &friendId) {
    mStorage.erase(friendId);
    if (mUnread.erase(friendId)) UnreadChanged();
}

const ChatFlowData &ChatFlowController::ReadStorage(const std::string &friendId) {
    if (mUnread.erase(friendId)) UnreadChanged();
    return mStorage[friendId];
}

// ---- Sending ----

// Typed words end with a blank; without one it would be the number of a phrase.
bool ChatFlowController::SubmitMessage(const std::string &friendId, const std::string &words) {
    return Send(friendId, words + " ", words);
}
bool ChatFlowController::SubmitMessage(const std::string &friendId, int phrase) {
    return Send(friendId, std::to_string(phrase), Say(KeyOfPhrase(phrase)));
}
std::string ChatFlowController::KeyOfPhrase(int phrase) {
    const std::string published = "ID_QuickChat" + std::to_string(phrase);
    if (Say(published) != published) return published;
    return phrase >= 0 && phrase < QuickChatMessages ? KeyOf(QuickChatMessage(phrase)) : "";
}

bool ChatFlowController::Send(const std::string &friendId, const std::string &message,
                              const std::string &line) {
    const double now = World().RealTime();
    if (now >= mWindowEnds) {
        mWindowEnds = now + PerSeconds;
        mRequestsLeft = MaximumRequests;
    }
    if (mRequestsLeft < 1) return false;
    --mRequestsLeft;
    auto &lines = mStorage[friendId].Lines;
    const size_t index = lines.size();
    lines.push_back({line, true});
    Object().Find<WebApiConnection>()->Post(
        Calls::SendChatMessage, {friendId, message}, this, [this, friendId, index](const auto &answer) {
            OnAnswer(friendId, index, answer.Succeeded() ? &answer.Data : nullptr);
        });
    return true;
}

void ChatFlowController::OnAnswer(const std::string &friendId, size_t line,
                                  const ChatMessageResponse *answer) {
    if (answer && !answer->FriendStateData) return; // delivered
    if (const auto chat = mStorage.find(friendId); chat != mStorage.end() && line < chat->second.Lines.size())
        chat->second.Lines[line].HasFailed = true;
    if (answer) FriendStateReceived(*answer->FriendStateData);
    MessageFailed(friendId, answer ? Failure::IsOffline : Failure::NoConnection);
}

// ---- Receiving ----

static std::string WordsOf(const std::string &message) {
    constexpr int mostLetters = 1000; // of other versions
    if (message.ends_with(' ')) return PersonName(FilterBadWords(message), mostLetters);
    int phrase = -1;
    std::from_chars(message.data(), message.data() + message.size(), phrase);
    return Say(ChatFlowController::KeyOfPhrase(phrase));
}

void ChatFlowController::OnChatMessagesReceived(const ReceivedChatMessageData &message) {
    const std::string words = WordsOf(message.Message);
    if (words.empty()) return;
    mStorage[message.PlayerId].Lines.push_back({words});
    const bool isFirst = mUnread.insert(message.PlayerId).second;
    ChatMessageReceived(message.PlayerId); // whoever reads along takes it from the unread ones
    if (isFirst && HasUnread(message.PlayerId)) UnreadChanged();
}

} // namespace Ordova
