/*
 * Picks a computer player's answer to a phrase it hears. The constructor copies its character's
 * column of one shared table into conversations, and Answer draws from these while their counts
 * and the silence after the last answer allow it.
 */
#include "ai/AgentAutoChat.h"
#include "engine/math/Random.h"
#include <algorithm>

namespace Ordova {
using enum QuickChatMessage;
using Phrases = std::vector<QuickChatMessage>;

namespace {
struct Line {
    QuickChatMessage Heard;
    Phrases Answers[3]; // by AgentCharacterType
};
} // namespace

static const std::vector<Line> &Lines() {
    static const std::vector<Line> lines{
        {HelloWishGoodLuck, {{HelloWishGoodLuck}, {HelloWishGoodLuck, NiceCueStick}, {NiceCueStick}}},
        {GoodGame, {{GoodGame}, {GoodGame, Thanks}, {Thanks}}},
        {Goodbye, {{Goodbye}, {Goodbye, Thanks}, {Thanks}}},
        {LetsPlayAgain, {{Goodbye}, {Goodbye, LetsPlayAgain}, {LetsPlayAgain}}},
        {NiceShot, {{Thanks}, {Thanks}, {Hehe}}},
        {NiceCueStick, {{Thanks}, {Thanks}, {Hehe}}},
        {NiceTry, {{Close}, {Close}, {Unlucky}}},
        {Hehe, {{}, {Hehe}, {SoLucky}}},
        {Unlucky, {{OpsSorry}, {NiceTry}, {}}},
        {YouAreAwesome, {{Thanks}, {ThatWasAmazing}, {}}},
        {EpicGame, {{EpicGame}, {Thanks}, {}}}};
    return lines;
}

AgentAutoChat::AgentAutoChat(AgentCharacterType character) {
    for (const Line &line : Lines())
        if (const Phrases &answers = line.Answers[size_t(character)]; !answers.empty())
            mConversations.push_back({line.Heard, answers});
}

std::optional<QuickChatMessage> AgentAutoChat::Answer(QuickChatMessage message, double now) {
    const auto known = std::ranges::find(mConversations, message, &Conversation::Message);
    // A phrase that gets no answer costs no count and doesn't prolong the silence.
    if (now < mSilentUntil || known == mConversations.end() || known->ResponseCount == 0) return {};
    --known->ResponseCount;
    // Counted from the slowest possible answer: after one given at 100 s it is silent until 135 s,
    // at least 30 s after the answer was heard.
    mSilentUntil = now + SlowestAnswer + SPEAK_RATE_SECONDS;
    return known->ResponseMessages[size_t(Engine::Random::Range(0, int(known->ResponseMessages.size())))];
}

} // namespace Ordova
