#pragma once
#include "foundation/VantikBehaviour.h"
#include <string>
#include <vector>

namespace Ordova {
inline namespace UI {
class PanelOwner;

// Makes friends of those whom the player knows from a social network, and who play, too.
class FriendFinder : public VantikBehaviour {
public:
    Engine::Ref<PanelOwner> Owner;

    bool IsOffered() const;          // there is such a network
    void FindAndAddFacebookFriend(); // asks first; who plays without that account may link it

private:
    void GetSocialNetworkFriends();
    void Add(const std::vector<std::string> &networkIds);
    void ShowNewFriendsAddedMessage(int count);
};

} // namespace UI
} // namespace Ordova
