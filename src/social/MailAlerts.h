#pragma once
#include "foundation/VantikBehaviour.h"
#include "protocol/MailBoxData.h"
#include "protocol/NewsData.h"

namespace Ordova {
inline namespace UI {

// Knows what is new in the mailbox while that is closed, letters and news, and marks the way there at home
// until it has been read: each of the two on its own tab. Sits on the lobby's object.
class MailAlerts : public VantikBehaviour {
public:
    Engine::Event<bool> Checked; // is there anything new?
    std::vector<OrdovaService::NewsItemData> UnreadNews;

    void OnCreate() override;
    void UpdateNews(); // the player's record has newer ones
    void Check();
    void MailRead(); // the mailbox closes, and he saw the letters
    void NewsRead();

private:
    void MailReceived();
};

} // namespace UI
} // namespace Ordova
