#include "foundation/ui/VantikTabManager.h"

namespace Ordova {
inline namespace UI {

static constexpr double SelectedShare = 1.25;

void VantikTabManager::SetSelectedIndex(int index) {
    ButtonTabManager::SetSelectedIndex(index);
    Engine::Widget &bar = *rectTransform();
    if (bar.Bounds().Width <= 0) bar.RebuildLayout();
    const double pad = bar.Padding().Left;
    const double gap = bar.Place.Gap.value_or(bar.Style().Gap.value_or(0)), count = double(Buttons.size());
    const double width = bar.Bounds().Width - 2 * pad - (count - 1) * gap;
    if (count < 2 || width <= 0) return;
    const double chosen = width / count * SelectedShare, other = (width - chosen) / (count - 1);
    for (int i = 0; i < int(Buttons.size()); ++i)
        Buttons[i]->Place.Width = float(i == index ? chosen : other);
    if (LeftLine) LeftLine->Place.Width = float((other + gap) * index + pad);
    if (RightLine) RightLine->Place.Width = float((other + gap) * (count - index - 1) + pad);
}

} // namespace UI
} // namespace Ordova
