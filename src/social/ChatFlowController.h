#pragma once
#include "backend/RootService.h"
#include "protocol/ChatData.h"
#include <map>
#include <set>

namespace Ordova {

struct ChatFlowData { // a conversation with one friend
    struct Line {
        std::string Text;
        bool IsMine = false, HasFailed = false; // it never reached him
    };
    std::vector<Line> Lines;
};

// What friends write to each other in the lobby, kept until the game ends or somebody else logs in; and who
// of them comes and goes.
class ChatFlowController : public RootService<ChatFlowController> {
public:
    static constexpr int MaximumRequests = 4; // so many messages...
    static constexpr double PerSeconds = 10;  // ...in this time

    Engine::Event<const OrdovaService::FriendStateUpdateData &> FriendStateReceived;
    Engine::Event<const std::string &> FriendRemoved;                               // user id
    Engine::Event<const OrdovaService::VantikRelationData &> FriendRequestReceived; // who asks
    Engine::Event<const std::string &> ChatMessageReceived; // who wrote it, once it is stored
    Engine::Event<> UnreadChanged;
    enum class Failure { IsOffline, NoConnection };
    Engine::Event<const std::string &, Failure> MessageFailed; // the friend's id, once his line is marked

    void OnCreate() override;

    // Both store the line at once. False: too many messages, and nothing happens.
    bool SubmitMessage(const std::string &friendId, const std::string &words);
    bool SubmitMessage(const std::string &friendId, int phrase); // of QuickChatMessage
    // Of its text: the operator's own, or the one that matches have. "": there is none.
    static std::string KeyOfPhrase(int phrase);

    const ChatFlowData &GetStorage(const std::string &friendId) { return mStorage[friendId]; }
    const ChatFlowData &ReadStorage(const std::string &friendId); // nothing of it is unread any more
    bool HasUnread(const std::string &friendId) const { return mUnread.contains(friendId); }
    bool HasUnread() const { return !mUnread.empty(); }
    void Forget(const std::string &friendId); // who isn't one any more

private:
    bool Send(const std::string &friendId, const std::string &message, const std::string &line);
    void OnAnswer(const std::string &friendId, size_t line,
                  const OrdovaService::ChatMessageResponse *answer); // nullptr: it failed
    void OnChatMessagesReceived(const OrdovaService::ReceivedChatMessageData &message);
    void OnLogin();

    std::string mPlayerId;                        // whose chats they are
    std::map<std::string, ChatFlowData> mStorage; // by the friend's user id
    std::set<std::string> mUnread;
    double mWindowEnds = 0; // moment of real time in seconds
    int mRequestsLeft = 0;  // until then
};

} // namespace Ordova
