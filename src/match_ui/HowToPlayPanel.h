#pragma once
#include "foundation/MatchKinds.h"
#include "foundation/ui/GuiPanel.h"
#include "match/Forward.h"
#include "views/HowToPlay.h"

namespace Ordova {
inline namespace UI {

// The rules of the discipline that is played, on one page.
class HowToPlayPanel : public GuiPanel {
public:
    Views::HowToPlay View;

    void SetUp(IngameUIManager &interface, GameType discipline);
    static const char *GoalOf(GameType discipline); // the first rule, which says what to do; its text key
};

} // namespace UI
} // namespace Ordova
