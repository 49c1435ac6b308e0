#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace Ordova {
inline namespace UI {

// A button that a screen fills in one call: what it says, shows and does.
class VantikButton : public Engine::Button {
public:
    // An empty action leaves it without one. What was subscribed to Clicked stays.
    void SetButtonProperties(std::function<void()> action) { mAction = std::move(action); }
    void SetButtonProperties(const std::string &label, std::function<void()> action);
    void SetButtonProperties(const std::string &label, Engine::PicturePtr picture,
                             std::function<void()> action);
    void SetButtonSprites(Engine::LookName look); // how it looks in all its states, in place of the last one

    Engine::Text *NameText() const { return Object().FindBelow<Engine::Text>(); }
    Engine::Image *ButtonImage() const { return Object().FindBelow<Engine::Image>(); }

    void OnCreate() override;

private:
    std::function<void()> mAction;
    Engine::LookName mSprites{nullptr};
};

} // namespace UI
} // namespace Ordova
