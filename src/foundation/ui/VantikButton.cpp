#include "foundation/ui/VantikButton.h"
#include <utility>

namespace Ordova {
inline namespace UI {

void VantikButton::OnCreate() {
    Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        if (const auto action = mAction) action(); // it may fill the button anew
    });
}
void VantikButton::SetButtonProperties(const std::string &label, std::function<void()> action) {
    if (Engine::Text *text = NameText()) text->SetText(label);
    SetButtonProperties(std::move(action));
}
void VantikButton::SetButtonProperties(const std::string &label, Engine::PicturePtr picture,
                                       std::function<void()> action) {
    SetButtonProperties(label, std::move(action));
    Engine::Image *image = ButtonImage();
    if (!image) return;
    image->Object().SetActive(picture != nullptr);
    image->Picture = std::move(picture);
}
void VantikButton::SetButtonSprites(Engine::LookName look) {
    if (mSprites.Text) SetLook(mSprites, false);
    SetLook(mSprites = look);
}

} // namespace UI
} // namespace Ordova
