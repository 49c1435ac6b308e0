#pragma once
#include <cstdint>
#include <optional>

namespace Engine {

enum class Flow : uint8_t { Stack, Row, Column, Grid }; // Stack: children lie over each other
enum class Align : uint8_t { Auto, Start, Center, End, Stretch, Between };

// How a widget stands in its parent, and its children in it. In canvas units. Change the fields whenever you
// like: before each picture the interface compares them and lays out again what has changed.
struct Placement {
    std::optional<float> Width, Height; // unset: as its look says, else as large as its content
    std::optional<float> MinWidth;      // what a crowded row leaves it
    std::optional<float> MaxHeight;     // also when it grows or stretches
    float Grow = 0;                     // its share of the room that a row or column has left

    bool Loose = false;            // stands where Across, Down, X and Y say, outside its parent's flow
    Align Across = Align::Stretch; // the edge, or the middle, that X counts from; for children of a stack too
    Align Down = Align::Stretch;
    float X = 0, Y = 0; // away from that edge; from the middle to the right and down

    bool Bleeds = false; // a child of a safe one, yet it goes to the very edge
    bool Safe = false;   // keeps its children clear of notches and rounded corners

    Engine::Flow Flow = Flow::Stack;
    Align Cross = Align::Auto, Main = Align::Auto; // its children across the flow, and along it
    std::optional<float> Gap;
    std::optional<float> Pad, PadLeft, PadTop, PadRight, PadBottom; // Pad: where a side has none of its own
    int Columns = 1;                                                // of a grid
    bool Reversed = false;                                          // the last child first
    bool FitsTogether = false; // labels inside that are too long shrink to one common size

    bool operator==(const Placement &) const = default;
};

} // namespace Engine
