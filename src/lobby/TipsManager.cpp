#include "lobby/TipsManager.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {

void TipsManager::OnCreate() {
    const Engine::Ref<Engine::Component> self = this;
    canvasGroup()->Events().Down.Add(self, [this](const Engine::Pointer &) { CloseAll(); });
    const auto goOn = [this](const Engine::Selectable *selected) {
        if (selected) CloseAll();
    };
    World().Get<Engine::Interface>().SelectionChanged.Add(self, goOn);
}

void TipsManager::ShowTip(const Engine::Widget &about, const std::string &text) {
    constexpr double away = 24, edge = 32; // canvas units
    if (IsOpen() && mAbout.Get() == &about) return CloseAll();
    mAbout = about;
    Words->SetText(text);
    gameObject().SetActive(true);
    canvasGroup()->RebuildLayout();
    const Engine::Rect on = about.ScreenRect();
    const Engine::Widget &whole = *canvasGroup();
    const Engine::Vector2 top = whole.ToInside({on.X + on.Width / 2, on.Y + on.Height});
    const Engine::Vector2 bottom = whole.ToInside({on.X + on.Width / 2, on.Y});
    const double width = Bubble->Bounds().Width, height = Bubble->Bounds().Height;
    const bool fitsBelow = bottom.y + away + height + edge < whole.Bounds().Height;
    const double x = std::clamp(bottom.x - width / 2, SideEdge, whole.Bounds().Width - width - SideEdge);
    Bubble->Place.X = float(x);
    Bubble->Place.Y = float(fitsBelow ? bottom.y + away : top.y - away - height);
    Pointer->Object().SetActive(fitsBelow);
    Pointer->Place.X = float(bottom.x - Pointer->Bounds().Width / 2);
    Pointer->Place.Y = float(bottom.y + away - Pointer->Bounds().Height * 0.7);
}

} // namespace UI
} // namespace Ordova
