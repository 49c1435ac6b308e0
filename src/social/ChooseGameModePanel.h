#pragma once
#include "foundation/MatchKinds.h"
#include "foundation/ui/PopupPanel.h"
#include "social/FriendItemData.h"
#include "views/DuelGame.h"

namespace Ordova {
inline namespace UI {

// Asks what to play against a friend, and invites him.
class ChooseGameModePanel : public PopupPanel<Views::DuelGame> {
public:
    void InitData(const std::string &friendId, FriendType type); // before it opens

    void OnCreate() override;
    void ShowSample() override;

protected:
    void SetLocalizations() override;

private:
    void OnOkButtonClicked();

    std::string mOpponentPlayerId;
    GameType mSelected = GameType::Carom;
};

} // namespace UI
} // namespace Ordova
