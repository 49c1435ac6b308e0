#include "foundation/ui/NavigationExtension.h"
#include "engine/ui/Slider.h"

namespace Ordova {
inline namespace UI {
using Engine::Navigation;
using Engine::Ref;
using Engine::Selectable;
using Link = Ref<Selectable> Navigation::*;

// before and after lie along the chain, one and other across it.
static void Chain(const NavigationExtension::Selectables &controls, bool editDefaults, Link before,
                  Link after, Link one, Link other, Ref<Selectable> first, Ref<Selectable> last,
                  Ref<Selectable> oneSide, Ref<Selectable> otherSide) {
    for (size_t i = 0; i < controls.size(); ++i) {
        Navigation links = controls[i]->Navigation;
        links.Mode = Engine::NavigationMode::Explicit;
        links.*before = i > 0 ? Ref<Selectable>(controls[i - 1]) : first;
        links.*after = i + 1 < controls.size() ? Ref<Selectable>(controls[i + 1]) : last;
        if (!editDefaults) {
            links.*one = controls[0]->Navigation.*one;
            links.*other = controls[0]->Navigation.*other;
        } else if (!dynamic_cast<Engine::Slider *>(controls[i])) {
            links.*one = oneSide;
            links.*other = otherSide;
        }
        controls[i]->Navigation = links;
    }
}

void NavigationExtension::SetHorizontalNavigation(const Selectables &controls, bool editDefaults, Outside o) {
    Chain(controls, editDefaults, &Navigation::Left, &Navigation::Right, &Navigation::Up, &Navigation::Down,
          o.Left, o.Right, o.Up, o.Down);
}
void NavigationExtension::SetVerticalNavigation(const Selectables &controls, bool editDefaults, Outside o) {
    Chain(controls, editDefaults, &Navigation::Up, &Navigation::Down, &Navigation::Left, &Navigation::Right,
          o.Up, o.Down, o.Left, o.Right);
}

void NavigationExtension::SetSingleSelectableNavigation(Selectable &control, Outside o, bool setNulls,
                                                        Engine::NavigationMode mode) {
    Navigation links = setNulls ? Navigation() : control.Navigation;
    links.Mode = mode;
    auto set = [&links](Link link, Selectable *neighbour) {
        if (neighbour) links.*link = neighbour;
    };
    set(&Navigation::Left, o.Left);
    set(&Navigation::Right, o.Right);
    set(&Navigation::Up, o.Up);
    set(&Navigation::Down, o.Down);
    control.Navigation = links;
}

} // namespace UI
} // namespace Ordova
