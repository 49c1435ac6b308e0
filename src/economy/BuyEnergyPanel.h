#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/Energy.h"

namespace Ordova {
inline namespace UI {

// More energy: wait for the next, which comes at each exact half hour, watch a video, or fill it up for gold.
class BuyEnergyPanel : public PopupPanel<Views::Energy> {
public:
    void OnCreate() override;
    void OnShown(bool visibleAtBackground) override;
    void OnFrame() override; // the clock

protected:
    void SetLocalizations() override;

private:
    void ShowEnergy();
    void OnRefillButtonClicked();
    void OnVideoADButtonClicked();

    int mRefillCost = 0; // gold; 0: not known yet
};

} // namespace UI
} // namespace Ordova
