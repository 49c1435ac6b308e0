#pragma once
#include "protocol/live/SessionRecords.h"
#include <map>
#include <set>
#include <string>

namespace OrdovaServer {

// The charged things that a player wears in a match: each shot of his takes one charge of each. They are
// booked shot by shot, so that a recharge fills up what is really left.
class LiveCharges {
public:
    void Read(const OrdovaNetwork::SessionItemData &items); // as the player has them now
    void Spend();                                           // a shot; one that is empty tells so
    std::map<std::string, int> Spent;                       // by item id; whoever has booked them clears this

    // Of what is dry now, what wasn't when he was told last.
    OrdovaNetwork::ItemIdData TakeNews(const OrdovaNetwork::ItemIdData &dry);

private:
    std::set<std::string> mWorn, mKnownDry;
};

} // namespace OrdovaServer
