#pragma once
#include "realtime/wire/SessionRecords.h"
#include <map>
#include <set>
#include <string>
#include <utility>

namespace OrdovaServer {

// The charged things that a player wears in a match: each shot of his takes one charge of each. They are his
// until the game server has booked what was used.
class LiveCharges {
public:
    void Read(const OrdovaNetwork::SessionItemData &items); // as the player has them now
    bool Spend();                                           // a shot; true: something is dry, told once
    std::map<std::string, int> TakeSpent() {
        return std::exchange(mSpent, {});
    } // by item id, since the last time

private:
    std::map<std::string, int> mLeft, mSpent;
    std::set<std::string> mKnownDry; // the player was told, or it was filled up
};

} // namespace OrdovaServer
