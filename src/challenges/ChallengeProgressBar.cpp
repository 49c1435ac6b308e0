#include "challenges/ChallengeProgressBar.h"
#include "engine/math/Math.h"
#include "views/GiftBox.h"

namespace Ordova {
inline namespace UI {

void ChallengeProgressBar::UpdateBar(int collected, const std::vector<int> &rewardStarCounts,
                                     int maximum) const {
    constexpr double finalGiftOffset = 40; // so much of the last box would stand beyond the bar
    const auto shareOf = [maximum](int stars) {
        return maximum > 0 ? Engine::Clamp01(double(stars) / maximum) : 0;
    };
    ProgressText->SetText(std::to_string(collected) + "/" + std::to_string(maximum));
    Bar->Value = shareOf(collected);
    GiftContainer->RebuildLayout();
    const double width = GiftContainer->Bounds().Width;
    for (const auto &box : GiftContainer->Object().Children()) box->Destroy();
    for (const int stars : rewardStarCounts) {
        const Views::GiftBox box(GiftContainer->Object());
        box.Root->Place.Width = float(shareOf(stars) * width - (stars == maximum ? finalGiftOffset : 0));
    }
}

} // namespace UI
} // namespace Ordova
