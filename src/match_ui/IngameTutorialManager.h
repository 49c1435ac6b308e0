#pragma once
#include "engine/core/Event.h"
#include "foundation/VantikBehaviour.h"
#include "table/ControlLesson.h"

namespace Ordova {

// The lessons in a match. What they do to the table's controls is a ControlLesson.
class IngameTutorialManager : public VantikBehaviour, public ControlLesson {
public:
    Engine::Event<> BallHit; // the player let go of the power bar and made a shot
    void OnHitTheBall() { BallHit(); }
};

} // namespace Ordova
