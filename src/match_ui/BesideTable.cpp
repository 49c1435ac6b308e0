#include "match_ui/BesideTable.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/ui/Widget.h"
#include "table/TopView.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
using Engine::Align;
using Engine::Placement;

static constexpr float UsualLeft = 32, FromNotch = 12, Right = 304; // of the column
static constexpr float PadAcross = 20, PadDown = 10, Gap = 8, HighestPicture = 150;

std::optional<float> BesideTable::Left(const Engine::World &world) {
    const auto *screen = world.Try<Engine::Screen>();
    if (!screen || !TopViewMargins::HasRoomBeside(screen->Aspect())) return {};
    return std::max(UsualLeft, float(screen->SafeInsets.x) + FromNotch);
}

Engine::Vector3 BesideTable::Way(const Engine::Widget &box, float top) {
    const Engine::World &world = box.World();
    const Engine::Screen &screen = world.Get<Engine::Screen>();
    const Engine::Vector2 now =
        box.Parent()->ToScreen({box.Bounds().X, box.Bounds().Y}) / screen.PixelsPerUnit();
    return {*Left(world) - now.x, screen.CanvasHeight() - screen.SafeInsets.y - top - now.y, 0};
}

void BesideTable::OnCreate() {
    mParts.push_back({rectTransform(), rectTransform()->Place});
    for (const auto &child : gameObject().Children())
        if (auto *part = child->Find<Engine::Widget>()) mParts.push_back({part, part->Place});
}

void BesideTable::OnFrame() {
    const std::optional<float> left = Left(World());
    if (left == std::exchange(mLeft, left)) return;
    for (const auto &[part, usual] : mParts) {
        part->Place = usual;
        if (!left) continue;
        part->Place.Width.reset();
        if (usual.Height) part->Place.Height = std::min(*usual.Height, HighestPicture);
    }
    if (!left) return;
    Placement &box = mParts.front().Shown->Place;
    box.Flow = Engine::Flow::Column;
    box.Cross = Align::Stretch;
    box.Across = Align::Start;
    box.X = *left - float(World().Get<Engine::Screen>().SafeInsets.x);
    box.Y = SheetTop;
    box.Width = Right - *left;
    box.Height.reset();
    box.Gap = Gap;
    box.PadLeft = box.PadRight = PadAcross;
    box.PadTop = box.PadBottom = PadDown;
}

} // namespace UI
} // namespace Ordova
