#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/League.h"

namespace Ordova {
inline namespace UI {

// All leagues, with the Elo at which each begins.
class LeagueInformationPanel : public PopupPanel<Views::League> {
public:
    void OnCreate() override;
    void ShowPanel() override;
};

} // namespace UI
} // namespace Ordova
