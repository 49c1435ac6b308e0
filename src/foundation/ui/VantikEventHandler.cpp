#include "foundation/ui/VantikEventHandler.h"
#include "engine/ui/Widget.h"

namespace Ordova {
inline namespace UI {

void VantikEventHandler::Initialize(std::function<void()> selectAction,
                                    std::function<void()> deselectAction) {
    if (selectAction) mSelectAction = std::move(selectAction);
    if (deselectAction) mDeselectAction = std::move(deselectAction);
}
void VantikEventHandler::OnCreate() {
    auto run = [this](auto &event, std::function<void()> &action) {
        event.Add(Engine::Ref<Engine::Component>(this), [&action] {
            if (action) action();
        });
    };
    run(rectTransform()->Events().Selected, mSelectAction);
    run(rectTransform()->Events().Deselected, mDeselectAction);
}

} // namespace UI
} // namespace Ordova
