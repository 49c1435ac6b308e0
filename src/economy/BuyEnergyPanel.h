#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/Energy.h"

namespace Ordova {
inline namespace UI {

// More energy: wait for the next, which comes at each exact half hour, watch a video, or fill it up for gold.
class BuyEnergyPanel : public VantikPanel {
public:
    Views::Energy View;

    void OnCreate() override;
    void Initialize(PanelOwner &owner, Ordova::PanelType panelType) override;
    void OnShown(bool visibleAtBackground) override;
    void OnFrame() override; // the clock

protected:
    void SetLocalizations() override;

private:
    void ShowEnergy();
    void OnRefillButtonClicked();
    void SendRefillRequest();
    void OnVideoADButtonClicked();

    int mRefillCost = 0; // gold; 0: not known yet
};

} // namespace UI
} // namespace Ordova
