#pragma once
#include "foundation/VantikBehaviour.h"

namespace Ordova {
inline namespace UI {
class LobbyManager;

// Tells the player in the lobby that his session has ended: he plays on another device, or the connection is
// lost. Both ways on lead over the loading screen. Sits on the lobby's object.
class SessionWatch : public VantikBehaviour {
public:
    void OnFrame() override;

private:
    void TellOfOtherDevice(LobbyManager &lobby);
    void TellOfLostConnection(LobbyManager &lobby);
    bool mIsLossTold = false; // he may close the box, and wait for the connection
};

} // namespace UI
} // namespace Ordova
