#pragma once

// Trigonometry from plain arithmetic and square roots only: the same bits on every machine, which the
// system's own functions don't promise. For whatever both players' devices must compute alike. Angles in
// degrees; errors stay below 1e-13.
namespace Engine::Portable {
double Sin(double degrees); // from -360 to 360
double Cos(double degrees);
double Acos(double cosine); // 0..180; beyond -1..1 as at the ends
} // namespace Engine::Portable
