#pragma once
#include "foundation/VantikBehaviour.h"
#include <functional>
#include <map>
#include <optional>

namespace Ordova {

enum class GamePadActionType {
    Submit,
    Cancel, // also the device's back key
    Option,
    Info,
    L1,
    R1,
    L3,
    R3,
    DPadRight,
    DPadLeft,
    DPadUp,
    DPadDown,
    Menu,
    R_X1, // right stick held right
    R_X0  // and left
};
enum class AdapterType { Selectable, Panel };

// What the buttons of a pad do while this panel is the newest one on the screen, or this control is selected.
// Those that press one control need none: their layout says so (button#Info key=menu).
//
//     adapter.Initialize();
//     adapter.AddGamepadAction(GamePadActionType::Cancel, [this] { Close(); });
class GamePadAdapter : public VantikBehaviour {
public:
    using Action = std::function<void()>;
    std::map<GamePadActionType, Action> GamePadMappedActions;

    // Forgets all actions. Without a type, an object with a panel is a panel, any other a control.
    void Initialize(std::optional<AdapterType> adapterType = {});
    void AddGamepadAction(GamePadActionType type, Action action); // replaces; an empty one only removes
    void RemoveGamepadAction(GamePadActionType type) { GamePadMappedActions.erase(type); }
    void ClearGamepadActions() { GamePadMappedActions.clear(); }
    void AddOnSelectAction(Action action) { mOnSelectAction = std::move(action); } // of a control

    bool Run(GamePadActionType type); // false: there is no action for it

private:
    Action mOnSelectAction;
    std::optional<AdapterType> mAdapterType; // what it listens to
};

} // namespace Ordova
