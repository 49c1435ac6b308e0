#pragma once
#include "engine/ui/Picture.h"
#include "engine/ui/Widget.h"

namespace Engine {

// A picture, with the corners of its look. Shows nothing while it has none.
class Image : public Widget {
public:
    enum class Fill : uint8_t { Right, Left, Up, Down }; // the way in which it fills up

    PicturePtr Picture;
    Color Tint = White;
    double Amount = 1; // the share that is shown
    Fill FillWay = Fill::Right;
    bool Whole = false;    // all of it fits in, instead of being cut to fill the widget
    bool Grey = false;     // without colours: not available
    Rect Part{0, 0, 1, 1}; // shares of the picture; a negative width or height mirrors it

    // Shows one of the game's own pictures, such as "games/carom.jpg", whenever Picture is none.
    void SetFile(std::string file);

    void SetProperty(const std::string &name, const std::string &value) override;
    Vector2 ContentSize(double room) override; // the picture's own
    void OnDraw(Painter &painter) override;

protected:
    const PicturePtr &Shown(); // Picture, or that of the file once it is read

private:
    std::string mFile;
    PicturePtr mFromFile;
};

} // namespace Engine
