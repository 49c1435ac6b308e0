#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "views/ControlLesson.h"

namespace Engine {
class LineRenderer;
}
namespace Ordova {
class IngameTutorialManager;
class TutorialMode;

// Teaches the controls of a shot one after the other, over the table: aiming, looking closer, and shooting.
// Each shows itself until the player does it. What it does to cue and cameras stands in the match's
// ControlLesson.
class ControlLessons : public VantikBehaviour {
public:
    enum class TutorialStep { MoveControl, FocusCamControl, HitControl, SecondHitControl, TutorialStepMax };

    Views::ControlLesson View;

    static ControlLessons &Make(IngameUIManager &interface, TutorialMode &mode);

    void OnCreate() override;
    void Present();  // a shot lies ready
    void Complete(); // the last one is in

    void OnFrame() override;

private:
    void Play();
    void MoveOn();
    void HideAll();
    void TeachMoving();
    void TeachFocusing();
    void TeachShooting();
    bool CheckIsCueTargeted();
    bool ShowsHow() const; // while no finger does it
    void DrawHelperLine(bool shown);
    double Yaw() const;
    IngameTutorialManager &Lesson() const;
    V2VantikGameManager &Match() const;

    Engine::Ref<IngameUIManager> mInterface;
    Engine::Ref<TutorialMode> mMode;
    Engine::Ref<Engine::LineRenderer> mTargetLineRenderer;
    TutorialStep mCurrentTutorialStep = TutorialStep::MoveControl;
    double mSince = 0; // seconds that the step has been shown
    double mLastYaw = 0;
    bool mTouched = false;    // the player has begun to do it himself
    double mLastTouch = -1e9; // game time
    bool mIsClose = false;    // he has seen the target ball
    int mTries = 0;           // at this shot
};

} // namespace Ordova
