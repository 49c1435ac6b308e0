#pragma once
#include "engine/ui/Widget.h"

namespace Engine {

// One of the signs in content/layouts/icons.ui.
class Icon : public Widget {
public:
    void SetSign(const std::string &name);

    void SetProperty(const std::string &name, const std::string &value) override;
    Vector2 ContentSize(double room) override;
    void OnDraw(Painter &painter) override;

private:
    const IconShape *mShape = nullptr;
};

} // namespace Engine
