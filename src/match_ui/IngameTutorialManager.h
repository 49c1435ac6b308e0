#pragma once
#include "engine/core/Event.h"
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"

namespace Ordova {

// Which lesson about the controls plays, and what it does to cue, cameras and power bar.
struct ControlLesson {
    bool IsCameraTutorialPlaying = false; // the axes below turn the view in the player's place
    double SimulatedAxisX = 0, SimulatedAxisY = 0;
    bool IsFocusCameraTutorialPlaying = false;
    bool IsPowerBarTutorialPlaying = false;
    bool LockCameraYAxisSnookerTutorial = true; // a lesson holds the view's height
};

class IngameTutorialManager : public VantikBehaviour, public ControlLesson {
public:
    Engine::Event<> BallHit; // the player let go of the power bar and made a shot
    void OnHitTheBall() { BallHit(); }

    // Of that match; no lesson where there is no tutorial.
    static const ControlLesson &LessonOf(const V2VantikGameManager *gameManager);
};

} // namespace Ordova
