#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"

namespace Ordova {
inline namespace UI {

// Finds out how many pictures a second this device can draw in a match, and settles for less where that is
// too few: plainer graphics, or every second picture. Whoever wants to know starts it; it never starts by
// itself.
class FPSRegulator : public VantikBehaviour {
public:
    static constexpr double RegulationStartDelay = 5, RegulationTime = 7;        // seconds
    static constexpr double MinFpsThreshold = 25, MinPowersaveFpsThreshold = 51; // pictures a second

    Engine::Ref<V2VantikGameManager> GameManager;

    void StartRegulation(); // in a moment; nothing where the graphics are plain already
    void OnFrame() override;
    void OnDestroy() override;

private:
    void StartRegulationCallback();
    void StopRegulation();
    void TryReducingSettings();

    bool mRegulationEnabled = false;
    double mRegulationTimer = 0;
    int mFrames = 0;
};

} // namespace UI
} // namespace Ordova
