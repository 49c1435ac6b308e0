#pragma once
#include "match/QuickChat.h"
#include <optional>
#include <vector>

namespace Ordova {

enum class AgentCharacterType { Positive = 0, Normal = 1, Negative = 2 };

// How a computer's player who poses as a person answers phrases: each a few times, and none that comes
// shortly after one that it has answered.
class AgentAutoChat {
public:
    static constexpr double SPEAK_RATE_SECONDS = 30; // after an answer was heard
    static constexpr double QuickestAnswer = 2, SlowestAnswer = 5;

    explicit AgentAutoChat(AgentCharacterType character);

    // What it will say to that, if anything. now: seconds of real time.
    std::optional<QuickChatMessage> Answer(QuickChatMessage message, double now);

private:
    struct Conversation {
        QuickChatMessage Message;
        std::vector<QuickChatMessage> ResponseMessages; // one of these
        int ResponseCount = 5;                          // answers left
    };
    std::vector<Conversation> mConversations;
    double mSilentUntil = 0;
};

} // namespace Ordova
