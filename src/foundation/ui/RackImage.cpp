#include "foundation/ui/RackImage.h"
#include "engine/core/World.h"
#include "engine/ui/LayoutLibrary.h"
#include "engine/ui/Painter.h"
#include "foundation/ui/BallImage.h"
#include <sstream>

namespace Ordova {

void RackImage::SetProperty(const std::string &name, const std::string &value) {
    if (name == "balls") {
        std::istringstream list(value);
        Balls.clear();
        for (std::string ball; std::getline(list, ball, ',');) Balls.push_back(ball);
    } else if (name == "count")
        Count = std::stoi(value);
    else if (name == "columns")
        Columns = std::stoi(value);
    else
        Widget::SetProperty(name, value);
}

void RackImage::OnDraw(Engine::Painter &painter) {
    const Engine::StyleSheet &styles = World().Get<Engine::LayoutLibrary>().Styles();
    constexpr double rowStep = 0.87; // of a ball: the rows of a rack lie in each other's gaps
    int rows = 1;
    while (rows * (rows + 1) / 2 < Count) ++rows;
    const double width = Bounds().Width, ball = width / (Columns ? Columns : rows), step = ball * rowStep;
    const double top = (Bounds().Height - (Columns ? ball : ball + step * (rows - 1))) / 2;
    for (int i = 0, row = 0, column = 0; i < Count && !Balls.empty(); ++i) {
        const double x = Columns ? i * ball : (width - ball * (row + 1)) / 2 + column * ball;
        const Engine::Rect box{x + ball * 0.02, top + row * step, ball * 0.96, ball * 0.96};
        const std::string &name = Balls[i % Balls.size()];
        const bool numbered = std::isdigit(static_cast<unsigned char>(name[0]));
        BallImage::DrawBall(painter, box, numbered ? std::stoi(name) : 0, styles.TintOf(name), styles);
        if (Columns)
            painter.Box({box.X + ball * 0.06, box.Y + ball * 1.12, ball * 0.84, ball * 0.2},
                        styles.TintOf("cushion"), ball * 0.1);
        else if (++column > row) {
            ++row;
            column = 0;
        }
    }
}

} // namespace Ordova
