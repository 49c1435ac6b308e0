#include "foundation/ui/VantikTabManager.h"
#include "engine/core/World.h"
#include "engine/ui/Tween.h"
#include <cmath>

namespace Ordova {
inline namespace UI {

static constexpr double SelectedShare = 1.25;

void VantikTabManager::Initialize(PanelOwner &owner) {
    ButtonTabManager::Initialize(owner);
    const auto find = [this](const char *name, Engine::Ref<Engine::Widget> &line) {
        if (const Engine::SceneObject *object = gameObject().FindObject(name))
            line = object->Find<Engine::Widget>();
    };
    find("LeftLine", LeftLine);
    find("RightLine", RightLine);
}

void VantikTabManager::SetSelectedIndex(int index) {
    ButtonTabManager::SetSelectedIndex(index);
    Engine::Tween::Stop(World(), mMovement);
    const bool isFirst = mOpened.empty();
    mOpened.resize(Buttons.size());
    const auto move = [this, from = mOpened](double way) {
        for (int i = 0; i < int(from.size()); ++i)
            mOpened[size_t(i)] = std::lerp(from[size_t(i)], i == SelectedIndex ? 1. : 0., way);
        ShareRoom();
    };
    if (isFirst) return move(1);
    mMovement = Engine::Tween::Run(*this, MoveTime, move);
}

void VantikTabManager::ShareRoom() {
    Engine::Widget &bar = *rectTransform();
    if (bar.Bounds().Width <= 0) bar.RebuildLayout();
    const double pad = bar.Padding().Left;
    const double gap = bar.Place.Gap.value_or(bar.Style().Gap.value_or(0)), count = double(Buttons.size());
    const double width = bar.Bounds().Width - 2 * pad - (count - 1) * gap;
    if (count < 2 || width <= 0) return;
    const double chosen = width / count * SelectedShare, other = (width - chosen) / (count - 1);
    double left = pad, right = pad;
    for (int i = 0; i < int(count); ++i) {
        const double own = std::lerp(other, chosen, mOpened[size_t(i)]);
        Buttons[size_t(i)]->Place.Width = float(own);
        if (i < SelectedIndex) left += own + gap;
        if (i > SelectedIndex) right += own + gap;
    }
    if (LeftLine) LeftLine->Place.Width = float(left);
    if (RightLine) RightLine->Place.Width = float(right);
}

} // namespace UI
} // namespace Ordova
