#include "foundation/ui/SendButton.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"

namespace Ordova {
inline namespace UI {

void BindSendButton(Engine::Button &button, Engine::TextField &field,
                    std::string (*wordsOf)(const std::string &written)) {
    const auto offer = [&button, wordsOf](const std::string &written) {
        button.Interactable = !wordsOf(written).empty();
    };
    field.Changed.Add(Engine::Ref<Engine::Component>(&button), offer);
    offer(field.Written());
}

} // namespace UI
} // namespace Ordova
