#include "foundation/ui/GamePadAdapter.h"
#include "foundation/ui/VantikInputManager.h"
#include "foundation/ui/VantikPanel.h"

namespace Ordova {

void GamePadAdapter::Initialize(std::optional<AdapterType> adapterType) {
    GamePadMappedActions.clear();
    auto *panel = Object().Find<VantikPanel>();
    const auto type = adapterType.value_or(panel ? AdapterType::Panel : AdapterType::Selectable);
    if (mAdapterType == type) return; // listens already
    mAdapterType = type;
    const auto takeTurns = [this, type](bool mine) {
        if (type != mAdapterType) return;
        mine ? VantikInputManager::SetGamePadAdapter(*this) : VantikInputManager::ResetInputActions();
    };
    if (type == AdapterType::Panel) {
        if (panel) panel->VisibilityChanged.Add(this, takeTurns);
    } else if (auto *control = rectTransform()) {
        control->Events().Selected.Add(this, [this, takeTurns] {
            takeTurns(true);
            if (mOnSelectAction) mOnSelectAction();
        });
        control->Events().Deselected.Add(this, [takeTurns] { takeTurns(false); });
    }
}

void GamePadAdapter::AddGamepadAction(GamePadActionType type, Action action) {
    if (action)
        GamePadMappedActions[type] = std::move(action);
    else
        GamePadMappedActions.erase(type);
}

bool GamePadAdapter::Run(GamePadActionType type) {
    const auto found = GamePadMappedActions.find(type);
    if (found == GamePadMappedActions.end()) return false;
    const Action action = found->second; // it may change the map
    action();
    return true;
}

} // namespace Ordova
