#pragma once
#include "engine/net/PeerMessage.h"
#include <deque>

namespace OrdovaNetwork {

// What one end of a session has sent, so that nothing is missing and nothing comes twice after the line was
// lost: the other end says how many messages it got, and the rest is sent again. Both ends count only those
// that IsKept.
class SentMessages {
public:
    void Add(Engine::PeerMessage message) {
        mMessages.push_back(std::move(message));
        if (mMessages.size() <= Most) return;
        mMessages.pop_front();
        ++mForgotten;
    }
    // False: what the other end lacks isn't here any more.
    template <class Line>
    bool SendAgain(int received, Line &line) const {
        if (received < mForgotten || received > mForgotten + int(mMessages.size())) return false;
        for (size_t i = size_t(received - mForgotten); i < mMessages.size(); ++i) line.Send(mMessages[i]);
        return true;
    }

private:
    static constexpr size_t Most = 100; // a match stands still while a player is away: he misses a few
    std::deque<Engine::PeerMessage> mMessages;
    int mForgotten = 0;
};

} // namespace OrdovaNetwork
