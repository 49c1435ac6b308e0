/*
 * Works out a widget's look by laying optional fields over each other, and mixes colours. A field
 * that is unset says nothing, so whatever lies below it stays.
 */
#include "engine/ui/Look.h"

namespace Engine {
namespace {
template <class T>
void PutOne(std::optional<T> &here, const std::optional<T> &over) {
    if (over) here = over;
}
} // namespace

// The fields are listed by hand: one that is added to Look and missing from these lists would stay
// as it was, whatever `over` says.
void Look::Put(const Look &over) {
    for (auto field : {&Look::Fill, &Look::Fill2, &Look::Edge, &Look::Tint, &Look::Ink})
        PutOne(this->*field, over.*field);
    for (auto field : {&Look::EdgeWidth, &Look::Radius, &Look::Shadow, &Look::PadX, &Look::PadY, &Look::Gap,
                       &Look::Width, &Look::Height, &Look::Centre, &Look::Solid, &Look::Size, &Look::Weight,
                       &Look::Track, &Look::Caps, &Look::IconSize})
        PutOne(this->*field, over.*field);
}

Look Look::Inherited() const {
    Look look;
    look.Ink = Ink;
    for (auto field : {&Look::Size, &Look::Weight, &Look::Track, &Look::Caps, &Look::IconSize})
        look.*field = this->*field;
    return look;
}

Color Lerp(Color a, Color b, double fraction) {
    const float t = float(Clamp01(fraction));
    auto mix = [t](float x, float y) { return x + (y - x) * t; };
    return {mix(a.R, b.R), mix(a.G, b.G), mix(a.B, b.B), mix(a.A, b.A)};
}

} // namespace Engine
