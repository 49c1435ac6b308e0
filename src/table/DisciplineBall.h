#pragma once
#include "foundation/VantikBehaviour.h"
#include "table/Forward.h"
#include "table/SyncData.h"

namespace Engine {
struct Contact;
}

namespace Ordova {

// What a ball is in its discipline, beside its V2Ball: V2PoolBall, V2SnookerBall or V2CaromBall. Tells the
// match when the ball leaves play.
class DisciplineBall : public VantikBehaviour {
public:
    virtual void InitReferences(TableMatch &match);     // by the table, before the first frame
    virtual int Identify() = 0;                         // finds out which ball it is; answers V2Ball::ID
    virtual std::string InfoText() const { return {}; } // what BallInfo shows beside it; empty: nothing

    void OnCreate() override;

protected:
    Engine::Ref<V2Ball> mBallScript;
    Engine::Ref<TableMatch> mMatch;

private:
    void OnTrigger(Engine::SceneObject &trigger);
};

} // namespace Ordova
