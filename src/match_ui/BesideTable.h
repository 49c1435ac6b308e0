#pragma once
#include "engine/ui/Placement.h"
#include "foundation/VantikBehaviour.h"
#include <optional>
#include <vector>

namespace Ordova {
inline namespace UI {

// On a long phone the table takes all the height, and what lies between board and table elsewhere stands on
// its left: between the buttons on top and those that the thumb reaches. Sits on such a box, a row, and makes
// a column of it there.
class BesideTable : public VantikBehaviour {
public:
    // Canvas units from the top: of a sheet, where a box stands at first; of whose turn it is, and of the
    // words below that; and where the table begins, which holds the words that a sheet leaves no room for.
    static constexpr float SheetTop = 112, TurnTop = 222, WordsTop = 290, TableTop = 140;

    static bool IsThere(const Engine::World &world) { return Left(world).has_value(); }
    // From where a layout has a widget to its place there, for those that stay as they are.
    static Engine::Vector3 Way(const Engine::Widget &box, float top);

    void OnCreate() override;
    void OnFrame() override;

private:
    static std::optional<float> Left(const Engine::World &world); // canvas units; clear of a notch
    struct Part {
        Engine::Ref<Engine::Widget> Shown;
        Engine::Placement Usual;
    };
    std::vector<Part> mParts;   // the box itself, then what is in it
    std::optional<float> mLeft; // while it stands there
};

} // namespace UI
} // namespace Ordova
