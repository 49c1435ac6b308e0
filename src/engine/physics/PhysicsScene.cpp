/*
 * Keeps the colliders of a world and runs its physics step. Colliders come and go through Add and
 * Remove; Solve, hooked into the world, rebuilds the still geometry if that changed, copies the
 * bodies into the solver, steps it, writes the results back and then raises the events. An index
 * means the same body in mBodies and in Solver.Spheres, and an owner index points into mOwners.
 */
#include "engine/physics/PhysicsScene.h"
#include <algorithm>

namespace Engine {
PhysicsScene::PhysicsScene(World &world) : mWorld(world) {
    world.Provide(*this);
    world.Solve = [this] { Solve(); };
}
PhysicsScene::~PhysicsScene() {
    mWorld.Withdraw(*this);
    mWorld.Solve = nullptr;
}
void PhysicsScene::Add(Collider &collider) {
    mColliders.push_back(&collider);
    if (auto *body = dynamic_cast<SphereBody *>(&collider))
        mBodies.push_back(body);
    else
        mChanged = true;
}
void PhysicsScene::Remove(Collider &collider) {
    std::erase(mColliders, &collider);
    const bool wasBody = std::erase_if(mBodies, [&](SphereBody *body) { return body == &collider; }) > 0;
    if (wasBody)
        Solver.ForgetTouches();
    else
        mChanged = true;
}

// ---- queries ----
std::vector<CastHit> PhysicsScene::SphereCast(Vector3 from, double radius, Vector3 direction, double length,
                                              uint32_t layers) const {
    std::vector<CastHit> hits;
    const Vector3 way = Normalized(direction);
    // Without a direction there is nothing to cast along, so the answer is empty even where
    // something overlaps.
    if (way == Vector3(0)) return hits;
    for (const Collider *c : mColliders)
        if (layers >> (c->Object().Layer & 31) & 1)
            if (const auto hit = c->Cast(from, radius, way, length)) hits.push_back(*hit);
    std::stable_sort(hits.begin(), hits.end(),
                     [](const CastHit &a, const CastHit &b) { return a.Distance < b.Distance; });
    return hits;
}
std::vector<SceneObject *> PhysicsScene::Overlap(Vector3 centre, double radius, uint32_t layers) const {
    std::vector<SceneObject *> found;
    for (const Collider *c : mColliders)
        if ((layers >> (c->Object().Layer & 31) & 1) && c->Overlaps(centre, radius))
            found.push_back(&c->Object());
    return found;
}

// ---- each step ----
void PhysicsScene::GatherGeometry() {
    StillGeometry all;
    mOwners.clear();
    const auto take = [&](auto &to, const auto &from) {
        for (auto piece : from) {
            // This is the index at which the owner is appended further down, after its pieces.
            // Pieces without an Owner field are copied as they are.
            if constexpr (requires { piece.Owner; }) piece.Owner = int(mOwners.size());
            to.push_back(piece);
        }
    };
    for (Collider *c : mColliders) {
        if (auto *solid = dynamic_cast<SolidCollider *>(c)) {
            take(all.Walls, solid->Shape.Walls);
            take(all.Posts, solid->Shape.Posts);
            take(all.Floors, solid->Shape.Floors);
            take(all.Holes, solid->Shape.Holes);
        } else if (auto *box = dynamic_cast<BoxCollider *>(c); box && box->IsTrigger) {
            // The box lies along the axes, whatever the object's rotation: Size 2 at scale 3
            // reaches 3 to either side of the middle.
            const Vector3 middle = box->Object().Transform.Position(),
                          half = box->Size * box->Object().Transform.Scale() * 0.5;
            all.Triggers.push_back({middle - half, middle + half, int(mOwners.size())});
        } else
            continue;
        mOwners.push_back(&c->Object());
    }
    Solver.SetStill(std::move(all));
    for (SphereBody *body : mBodies) body->mSphere.Asleep = false; // what held it may be gone
    mChanged = false;
}
void PhysicsScene::Solve() {
    if (mChanged) GatherGeometry();
    Solver.Spheres.clear();
    for (SphereBody *body : mBodies) Solver.Spheres.push_back(body->BeforeStep());
    Solver.Step(World::StepLength);
    // All results are written back before the first event is raised, so a handler finds every body
    // in its state after the step.
    for (size_t i = 0; i < mBodies.size(); ++i) mBodies[i]->AfterStep(Solver.Spheres[i], World::StepLength);
    if (Solver.Touches.empty() && Solver.Entries.empty()) return;

    // Handlers may switch bodies and geometry off.
    const auto bodies = mBodies;
    const auto owners = mOwners;
    const auto touches = Solver.Touches;
    const auto entries = Solver.Entries;
    const auto tell = [this](SphereBody &body, auto &event, const auto &what) {
        // An earlier handler may have switched this body off, so it is asked again before each
        // call.
        if (body.Live()) mWorld.Guard("contact", [&] { event(what); });
    };
    for (const SphereTouch &t : touches) {
        SphereBody &body = *bodies[t.Sphere];
        SphereBody *other = t.Kind == SphereTouch::OfSpheres ? bodies[t.Other] : nullptr;
        SceneObject &object = other ? other->Object() : *owners[t.Other];
        // The solver's normal points from the other one to the first sphere; the second body gets
        // it reversed.
        tell(body, body.ContactBegan, Contact{object, other, t.Point, t.Normal, t.Speed});
        if (other)
            tell(*other, other->ContactBegan, Contact{body.Object(), &body, t.Point, -t.Normal, t.Speed});
    }
    for (const TriggerEntry &e : entries) {
        SphereBody &body = *bodies[e.Sphere];
        if (body.Live()) mWorld.Guard("trigger", [&] { body.TriggerEntered(*owners[e.Owner]); });
    }
}
} // namespace Engine
