#pragma once
#include "engine/math/Math.h"
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"

namespace Engine {
class Text;
}

namespace Ordova {
class DisciplineBall;

// Says what a ball is worth, beside it, while the mouse rests on it or the finger that went down on it stays
// there. A component of tables; needs an interface.
class BallInfo : public VantikBehaviour {
public:
    double PointerRadius = 0.3; // units: small balls are hard to point at
    double InfoOffset = 58;     // canvas units above the ball: a finger must not hide it

    void InitReferences(TableMatch &match); // by the table

    void OnCreate() override;
    void OnAfterFrame() override;
    static constexpr int AfterOrder = 100; // after balls and cameras

private:
    DisciplineBall *BallAt(Engine::Vector2 pixel) const;
    void Follow(); // the pointer

    Engine::Ref<TableMatch> mMatch;
    Engine::Ref<DisciplineBall> mBall;
    Engine::Ref<Engine::Text> mText;
};

} // namespace Ordova
