#pragma once
#include "engine/ui/StyleSheet.h"
#include "engine/ui/Widget.h"

namespace Ordova {

// A ball on a board: a pool ball with its number, or one in the colour of its look (red, white...). Its place
// stays, empty, once it is potted.
class BallImage : public Engine::Widget {
public:
    int Number = 0; // 0: a plain one
    bool Potted = false;
    bool Next = false;    // the one to hit: ringed
    double RingAlpha = 1; // how strongly

    void SetProperty(const std::string &name, const std::string &value) override;
    void OnDraw(Engine::Painter &painter) override;

    // For all that draw balls. Numbers take their colour from the looks pool1 to pool8.
    static void DrawBall(Engine::Painter &painter, const Engine::Rect &box, int number, Engine::Color plain,
                         const Engine::StyleSheet &styles);
};

} // namespace Ordova
