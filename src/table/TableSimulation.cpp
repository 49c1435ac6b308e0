#include "table/TableSimulation.h"
#include "engine/core/World.h"

namespace Ordova {
using Engine::Vector3;

TableSimulation::TableSimulation(const TableData &table) : mTable(&table) {
    Engine::StillGeometry still;
    auto append = [](auto &to, const auto &from) { to.insert(to.end(), from.begin(), from.end()); };
    for (const TablePart &part : table.Parts()) {
        append(still.Walls, part.Shape.Walls);
        append(still.Posts, part.Shape.Posts);
        append(still.Floors, part.Shape.Floors);
        append(still.Holes, part.Shape.Holes);
    }
    still.Triggers = table.Triggers();
    Solver.SetStill(std::move(still));
    table.Feel.ApplyTo(Solver);
    auto response = std::make_shared<CushionResponse>();
    response->Curves = &table.Curves;
    response->spinLoseMultiplier = table.Feel.SpinLoseMultiplier;
    mResponse = response;
    std::vector<Vector3> places;
    for (const std::string &name : table.BallNames) places.push_back(table.Balls.at(name));
    Place(places);
}

void TableSimulation::Place(const std::vector<Vector3> &balls) {
    Engine::Sphere ball;
    ball.Radius = mTable->Geometry.BallRadius;
    ball.Drag = mTable->Feel.Drag;
    ball.AngularDrag = mTable->Feel.AngularDrag;
    ball.Rule = mResponse.get();
    Solver.Spheres.assign(balls.size(), ball);
    for (size_t i = 0; i < balls.size(); ++i) Solver.Spheres[i].Position = balls[i];
    Solver.ForgetTouches();
    mBrakes.assign(balls.size(), {});
    mTakenBy.assign(balls.size(), -1);
}
void TableSimulation::Strike(int ball, const OrdovaNetwork::HitBallData &shot) {
    const auto [force, torque] = CueStroke().Of(shot, mTable->Geometry.BallRadius);
    Solver.Spheres[ball].AddImpulse(force);
    Solver.Spheres[ball].AddTorqueImpulse(torque);
}
void TableSimulation::Step() {
    for (size_t i = 0; i < mBrakes.size(); ++i) {
        Engine::Sphere &ball = Solver.Spheres[i];
        const bool onRail = ball.Position.y > 2 * ball.Radius;
        mBrakes[i].Apply(ball.Asleep || ball.Hole >= 0 || onRail, ball.Velocity, ball.AngularVelocity,
                         mTable->Feel.Drag, mTable->Feel.AngularDrag, ball.Drag, ball.AngularDrag);
    }
    Solver.Step(Engine::World::StepLength);
    for (const Engine::TriggerEntry &entry : Solver.Entries) {
        Solver.Spheres[entry.Sphere].InPlay = false;
        mTakenBy[entry.Sphere] = entry.Owner;
    }
}
double TableSimulation::Play(double longest) {
    int steps = 0;
    do Step();
    while (++steps * Engine::World::StepLength < longest && !Solver.AtRest());
    return steps * Engine::World::StepLength;
}
} // namespace Ordova
