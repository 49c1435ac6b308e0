#pragma once
#include "engine/ui/Selectable.h"

namespace Ordova {
inline namespace UI {

// Links controls for keys and pads, where the nearest one isn't the right one.
namespace NavigationExtension {

using Selectables = std::vector<Engine::Selectable *>;
struct Outside { // the neighbours outside a chain
    Engine::Selectable *Left = nullptr, *Right = nullptr, *Up = nullptr, *Down = nullptr;
};

// Chains controls side by side, or one above the other. editDefaults: all get the outside neighbours across
// the chain, except sliders; otherwise they take over those of the first one.
void SetHorizontalNavigation(const Selectables &controls, bool editDefaults, Outside outside);
void SetVerticalNavigation(const Selectables &controls, bool editDefaults, Outside outside);

// One control: those of the neighbours that exist. setNulls forgets the links it had.
void SetSingleSelectableNavigation(Engine::Selectable &control, Outside outside, bool setNulls,
                                   Engine::NavigationMode mode);

} // namespace NavigationExtension
} // namespace UI
} // namespace Ordova
