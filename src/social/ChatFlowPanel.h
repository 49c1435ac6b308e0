#pragma once
#include "foundation/ui/PopupPanel.h"
#include "social/ChatFlowController.h"
#include "views/Chat.h"
#include "views/ChatLine.h"

namespace Ordova {
inline namespace UI {

// A conversation with a friend: ready-made phrases, and words of one's own. Who writes meanwhile takes its
// place, unless the player is just writing to somebody.
class ChatFlowPanel : public PopupPanel<Views::Chat> {
public:
    void SetFriend(const std::string &friendId); // before it opens

    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override;
    void OnHide() override;
    void ShowSample() override;

protected:
    void SetLocalizations() override;

private:
    void NamePhrases(); // an operator has his own in some languages, perhaps
    void OnQuickChatButtonClicked(int phrase);
    void OnSendButtonClicked();
    void ShowWriting(bool isWriting);
    void ShowFriend(); // as soon as he is known
    void ShowFace(Avatar &face);
    void ShowConversation();
    void ShowNotice(const std::string &text); // until the conversation is shown again
    Views::ChatLine Print(const std::string &text);
    void ShowNewest(); // at the end
    void ChatMessageReceived(const std::string &friendId);
    void MessageFailed(const std::string &friendId, ChatFlowController::Failure failure);

    std::vector<Engine::Ref<Engine::Text>> mPhrases; // on their buttons
    std::string mFriendId;
    bool mIsKnown = false; // else the friends are still being loaded
    bool mIsBegun = false; // a message to him, though maybe nothing of it is written yet
};

} // namespace UI
} // namespace Ordova
