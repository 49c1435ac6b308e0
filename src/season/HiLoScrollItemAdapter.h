#pragma once
#include "foundation/ui/VantikScrollAdapter.h"
#include "season/SpinningReel.h"
#include "views/HiLoBall.h"

namespace Ordova {
inline namespace UI {

// The fifteen balls, which roll along the cushion; the one in the middle comes forward.
class HiLoScrollItemAdapter : public VantikScrollAdapterOf<Views::HiLoBall> {
public:
    static constexpr int BALL_COUNT = 15;

    void Initialize(); // once. Ball 8 is in the middle
    void KeepBalls();  // their pictures, until the screen closes
    SpinningReel &Reel() const { return *mReel; }
    std::string PictureOf(int ball) const; // address; from 1

protected:
    void OnRowMade(const Views::HiLoBall &row) override { mRows.push_back(row); }
    void UpdateViewsHolder(const Views::HiLoBall &row, int index) override;

private:
    void Roll(const Engine::Widget &cell, double place, double calm);

    Engine::Ref<SpinningReel> mReel;
    std::vector<Views::HiLoBall> mRows;
};

} // namespace UI
} // namespace Ordova
