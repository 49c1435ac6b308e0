#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/DuelWarning.h"

namespace Ordova {
inline namespace UI {

// Asks before another match takes the place of an invitation that a friend hasn't answered yet.
class DuelWarningPanel : public PopupPanel<Views::DuelWarning> {
public:
    // Whom he invited, and what to do once that is withdrawn. Before it opens.
    void InitData(const std::string &friendId, std::function<void()> callBack);

    void OnCreate() override;
    void ShowSample() override;

private:
    void OnYesButtonClicked();

    std::string mPlayerId;
    std::function<void()> mCallBack;
};

} // namespace UI
} // namespace Ordova
