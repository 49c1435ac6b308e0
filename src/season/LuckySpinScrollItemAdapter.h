#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "protocol/MiniGamesData.h"
#include "season/SpinningReel.h"
#include "views/LuckyPrize.h"

namespace Ordova {
inline namespace UI {

// The prizes of the lucky spin, on a reel.
class LuckySpinScrollItemAdapter : public VantikScrollAdapterOf<Views::LuckyPrize> {
public:
    using Prize = OrdovaService::LuckySpinItemData;

    std::function<void(const Prize &)> Chosen; // touched

    void Initialize(std::vector<Prize> prizes); // once, in the order of the reel
    void KeepPrizes();                          // their pictures, until the screen closes
    SpinningReel &Reel() const { return *mReel; }

protected:
    void OnRowMade(const Views::LuckyPrize &row) override;
    void UpdateViewsHolder(const Views::LuckyPrize &row, int index) override;

private:
    std::string PictureOf(const Prize &prize) const;

    std::vector<Prize> mPrizes;
    Engine::Ref<SpinningReel> mReel;
};

} // namespace UI
} // namespace Ordova
