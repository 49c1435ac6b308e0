#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/AddFriend.h"

namespace Ordova {
inline namespace UI {

// The ways to a new friend: his player ID, the code on his screen, or an invitation to send him. Shows the
// player's own ID and code, too.
class AddFriendPanel : public PopupPanel<Views::AddFriend> {
public:
    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override;
    void OnHide() override;

protected:
    void SetLocalizations() override;

private:
    void OnAddButtonClicked();
    void OnReadQRButtonClicked();
    void ForgetPermission(); // nobody waits for it any more
    void OnInviteButtonClicked();
    void Share(const std::string &invitation);
    void ShowFriendDetailPanel(const std::string &userId, const std::string &shortId);
};

} // namespace UI
} // namespace Ordova
