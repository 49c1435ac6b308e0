#include "foundation/ui/Avatar.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "engine/ui/Painter.h"
#include "foundation/Extensions.h"
#include <algorithm>
#include <sstream>

namespace Ordova {

void Avatar::SetProperty(const std::string &name, const std::string &value) {
    if (name == "initials")
        Initials = value;
    else
        Image::SetProperty(name, value);
}

void Avatar::SetName(const std::string &name) {
    constexpr int most = 2;
    std::istringstream words(name);
    Initials.clear();
    std::string word;
    for (int i = 0; i < most && words >> word; ++i) Initials += OtherExtensions::Truncate(word, 1);
}

void Avatar::OnDraw(Engine::Painter &painter) {
    constexpr double ring = 7, gap = 4;
    const Engine::Rect box{0, 0, Bounds().Width, Bounds().Height}, face = box.Inset(ring + gap, ring + gap);
    if (const Engine::PicturePtr &picture = Shown()) { // the middle of it: people's come in all shapes
        const double width = picture->Width, height = picture->Height, side = std::min(width, height);
        const Engine::Rect middle{(1 - side / width) / 2, (1 - side / height) / 2, side / width,
                                  side / height};
        painter.Image(face, picture, middle, Tint, face.Width / 2, Grey);
    } else {
        painter.Box(face, Colors().Tint, Colors().Fill2, face.Width / 2);
        painter.Label(Initials, face, box.Width * 0.34, 800, Colors().Ink);
    }
    if (Time < 0) return;
    const Engine::StyleSheet &styles = World().Get<Engine::LayoutLibrary>().Styles();
    painter.Ring(box, styles.TintOf("avatarTrack"), ring);
    painter.Ring(box, styles.TintOf("avatarTime"), ring, Time);
}

} // namespace Ordova
