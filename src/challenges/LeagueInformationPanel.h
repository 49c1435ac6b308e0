#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/League.h"

namespace Ordova {
inline namespace UI {

// All leagues, with the Elo at which each begins.
class LeagueInformationPanel : public VantikPanel {
public:
    Views::League View;

    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    void OnCreate() override;

protected:
    void OnShownForFirstTime() override;
};

} // namespace UI
} // namespace Ordova
