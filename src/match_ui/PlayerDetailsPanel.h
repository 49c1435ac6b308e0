#pragma once
#include "foundation/ui/GuiPanel.h"
#include "match_ui/InGameDetailedPlayerInfo.h"
#include "views/PlayerDetails.h"
#include <optional>

namespace Ordova {
inline namespace UI {

// Both players of a match, side by side. A tap on a player's half of the board opens it. The clock runs on.
class PlayerDetailsPanel : public GuiPanel {
public:
    Views::PlayerDetails View;

    void SetUp(IngameUIManager &interface);
    void ShowPanel(bool isInputAffected) override;
    using GuiPanel::ShowPanel;
    void BackInput() override { View.Close->Click(); }

private:
    Engine::Ref<IngameUIManager> mInterface;
    std::optional<InGameDetailedPlayerInfo> mLeftPlayerInfo, mRightPlayerInfo;
};

} // namespace UI
} // namespace Ordova
