#pragma once
#include "foundation/VantikBehaviour.h"
#include <functional>

namespace Ordova {
inline namespace UI {

// Calls one action when its control is selected, and one when it is not any more.
class VantikEventHandler : public VantikBehaviour {
public:
    void Initialize(std::function<void()> selectAction,
                    std::function<void()> deselectAction); // empty: as before
    void OnCreate() override;

private:
    std::function<void()> mSelectAction, mDeselectAction;
};

} // namespace UI
} // namespace Ordova
