#pragma once

// Collision and drawing layers of a match, for casts and cameras.
namespace Ordova::TableLayers {

constexpr int Balls = 9;
constexpr int Borders = 12;    // cushions
constexpr int Decoration = 16; // the lamp: it would hang into the tournament view, which doesn't show it
constexpr int Frame = 17;      // rails and bed
constexpr int BallTrace = 21;  // of carom; a setting shows it

} // namespace Ordova::TableLayers
