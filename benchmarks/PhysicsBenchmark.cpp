#include "Benchmark.h"
#include "table/TableSimulation.h"
#ifdef HAS_BULLET
#include <btBulletDynamicsCommon.h>
#endif
#include <memory>

// A full break of eight-ball until all balls rest, on one core.
namespace {
using namespace Ordova;
constexpr double BreakSpeed = 180, BreakHeading = 0.004; // units a second; radians off the middle

const TableSimulation &Rack() {
    static const TableSimulation rack(TableData::Of(GameType::EightBall));
    return rack;
}
double PlayBreak() { // answers after how many seconds of game time
    TableSimulation table = Rack();
    table.Strike(0, {{std::cos(BreakHeading), 0, std::sin(BreakHeading)}, {0, 0, 0}, BreakSpeed});
    return table.Play();
}
double RealTimeFactor() {
    return PlayBreak() / SecondsPerCall(PlayBreak);
}
const Benchmark Break("break-realtime", "x real time", RealTimeFactor);

#ifdef HAS_BULLET
// The same break in a general library, as its manual suggests: a closed table, the same step.
class GeneralTable {
public:
    GeneralTable() {
        const TableData &data = TableData::Of(GameType::EightBall);
        const auto &g = data.Geometry;
        mWorld.setGravity({0, -btScalar(data.Feel.Gravity), 0});
        const float radius = float(g.BallRadius), ballFriction = 0.05f;
        mShapes.push_back(std::make_unique<btSphereShape>(radius));
        for (const std::string &name : data.BallNames) {
            const auto place = data.Balls.at(name);
            btRigidBody &ball = Add(*mShapes[0], 1, {float(place.x), float(place.y), float(place.z)});
            ball.setRestitution(std::sqrt(float(data.Feel.BallRestitution)));
            ball.setFriction(ballFriction);
            ball.setRollingFriction(0.0056f);
            ball.setSpinningFriction(0.011f);
            ball.setDamping(float(data.Feel.Drag), float(data.Feel.AngularDrag));
            ball.setSleepingThresholds(0.1f, 0.2f);
            ball.setCcdMotionThreshold(0.1f);
            ball.setCcdSweptSphereRadius(radius * 0.8f);
        }
        mBalls = mBodies.size();
        const float x = float(g.Length) / 2, z = float(g.Width) / 2, nose = float(g.NoseHeight);
        AddBox({x + 8, 2, z + 8}, {0, -2, 0}, float(data.Feel.SlidingFriction) / ballFriction, 0);
        for (const float side : {-1.f, 1.f}) {
            AddBox({1, nose, z + 2}, {side * (x + 1), nose, 0}, 3, 0.62f);
            AddBox({x + 2, nose, 1}, {0, nose, side * (z + 1)}, 3, 0.62f);
        }
        mBodies[0]->activate();
        mBodies[0]->setLinearVelocity(
            btVector3(float(std::cos(BreakHeading)), 0, float(std::sin(BreakHeading))) * float(BreakSpeed));
    }
    ~GeneralTable() {
        for (auto &body : mBodies) mWorld.removeRigidBody(body.get());
    }
    double Play() {
        constexpr double Step = 0.001, Longest = 60;
        double time = 0;
        for (bool moving = true; moving && time < Longest; time += Step) {
            mWorld.stepSimulation(btScalar(Step), 0);
            moving = false;
            for (size_t i = 0; i < mBalls; ++i)
                moving |= mBodies[i]->getLinearVelocity().length() > 0.1f ||
                          mBodies[i]->getAngularVelocity().length() > 0.2f;
        }
        return time;
    }

private:
    btRigidBody &Add(btCollisionShape &shape, float mass, btVector3 place) {
        btVector3 inertia(0, 0, 0);
        if (mass > 0) shape.calculateLocalInertia(mass, inertia);
        btRigidBody::btRigidBodyConstructionInfo info(mass, nullptr, &shape, inertia);
        info.m_startWorldTransform = btTransform(btQuaternion::getIdentity(), place);
        mBodies.push_back(std::make_unique<btRigidBody>(info));
        mWorld.addRigidBody(mBodies.back().get());
        return *mBodies.back();
    }
    void AddBox(btVector3 half, btVector3 place, float friction, float restitution) {
        mShapes.push_back(std::make_unique<btBoxShape>(half));
        btRigidBody &body = Add(*mShapes.back(), 0, place);
        body.setFriction(friction);
        body.setRestitution(restitution);
    }
    btDefaultCollisionConfiguration mConfiguration;
    btCollisionDispatcher mDispatcher{&mConfiguration};
    btDbvtBroadphase mBroadphase;
    btSequentialImpulseConstraintSolver mConstraints;
    btDiscreteDynamicsWorld mWorld{&mDispatcher, &mBroadphase, &mConstraints, &mConfiguration};
    std::vector<std::unique_ptr<btCollisionShape>> mShapes;
    std::vector<std::unique_ptr<btRigidBody>> mBodies; // the balls come first
    size_t mBalls = 0;
};
const Benchmark Comparison("break-vs-bullet", "x faster", [] {
    const double played = GeneralTable().Play();
    return RealTimeFactor() / (played / SecondsPerCall([] { GeneralTable().Play(); }));
});
#endif
} // namespace
