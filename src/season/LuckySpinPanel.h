#pragma once
#include "backend/ResponseResult.h"
#include "foundation/ui/VantikPanel.h"
#include "protocol/MiniGamesData.h"
#include "views/LuckySpin.h"

namespace Ordova {
inline namespace UI {
class LuckySpinScrollItemAdapter;

// The lucky spin: a reel of prizes. The backend draws the one at which it stops.
class LuckySpinPanel : public VantikPanel {
public:
    Views::LuckySpin View;

    void OnCreate() override;
    void ShowPanel() override;
    void OnShown(bool visibleAtBackground) override;
    void OnHide() override;
    void OnFrame() override;

private:
    void OnSpinButtonClicked();
    void OnFreeSpinButtonClicked();
    void StartSpin(bool forVideo);
    void GetLuckySpinResponse(const OrdovaService::ResponseResult<OrdovaService::LuckySpinResponse> &result);
    void OnLuckySpinItemWon(const OrdovaService::ItemDetailData &prize);
    void EndSpin();

    Engine::Ref<LuckySpinScrollItemAdapter> mPrizes;
    OrdovaService::LuckySpinPackData mPack; // without prizes: there is none
};

} // namespace UI
} // namespace Ordova
