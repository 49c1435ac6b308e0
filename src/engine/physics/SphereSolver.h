#pragma once
#include "engine/physics/StillGeometry.h"

namespace Engine {

// The moment at which a sphere bounces off a wall.
struct WallImpact {
    Vector3 Normal{0};            // from the wall to the sphere
    Vector3 Velocity{0}, Spin{0}; // with which the sphere met the wall
    double Radius = 0;
    bool Grounded = false; // on a floor; else it came through the air
};
// Changes how a sphere leaves a wall. Called at the moment of impact, after the plain bounce; may change
// the velocity and spin that it is given and nothing else, and must answer the same to the same question.
class WallRule {
public:
    virtual ~WallRule() = default;
    virtual void Rebound(const WallImpact &impact, Vector3 &velocity, Vector3 &spin) const = 0;
};

// A sphere of mass 1, so that an impulse is a change of velocity.
struct Sphere {
    Vector3 Position{0}, Velocity{0}, AngularVelocity{0}; // units, units/s, radians/s
    double Radius = 0.5;
    double Drag = 0, AngularDrag = 0; // share lost a second
    double MaxAngularVelocity = 500;
    const WallRule *Rule = nullptr;
    bool InPlay = true;  // false: neither moves nor is met
    bool Asleep = false; // lies still; whoever changes its place, velocity or spin clears this

    // Found by the solver.
    bool Grounded = false; // on a floor
    bool OverHole = false; // no floor under its centre
    int Hole = -1;         // the one in whose mouth it is
    int Trigger = -1;      // the box that it is in

    void AddImpulse(Vector3 impulse);
    void AddTorqueImpulse(Vector3 impulse); // through its inertia
};

// The beginning of a touch. The same two are told again only after they have parted or come to rest.
struct SphereTouch {
    enum TouchKind { OfSpheres, OfWall, OfFloor } Kind;
    int Sphere, Other;           // Other: a sphere, or the Owner of the wall or floor
    Vector3 Point{0}, Normal{0}; // the normal points from the other one to the sphere
    double Speed = 0;            // at which they met; where several touch, of as hard a blow between two
    double Time = 0;             // seconds since the start of the step
};
struct TriggerEntry {
    int Sphere, Owner;
};

// Moves spheres over still geometry: exact times of impact inside a fixed step, closed-form impulses for
// two, stiff springs where several touch. The same start gives the same course, bit for bit, on every
// machine. Nothing in it refers to a scene: copy it to try something out.
//
// Spheres that are placed overlapping aren't pushed apart: look whether a place is free before using it.
class SphereSolver {
public:
    std::vector<Sphere> Spheres;
    double Gravity = 9.81;
    Surface BetweenSpheres{1, 0};
    double RestSpeed = 0.2;  // what closes in more slowly does not bounce
    double TouchGap = 0.001; // spheres nearer than this share their blows
    double HopLimit = 0.3;   // an impact never lifts a rolling sphere higher than this; 0: no limit

    const StillGeometry &Still() const { return mStill; }
    void SetStill(StillGeometry still);

    void Step(double seconds);
    bool AtRest() const; // all in play are asleep

    // What happened in the last step, in order.
    std::vector<SphereTouch> Touches;
    std::vector<TriggerEntry> Entries;
    int Impacts = 0;

    void ForgetTouches() { mKnown.clear(); } // after the order of the spheres has changed

    // What a wall or floor does to a sphere that comes in at that speed, before any WallRule.
    static void Bounce(Sphere &s, Vector3 normal, double closing, double restitution, double friction);

private:
    struct Event {
        enum EventKind { End, Pair, Side, Ground } Kind = End;
        double Time = 0;
        int First = 0, Second = 0;
        Vector3 Normal{0};
        Surface Material;
        int Owner = -1;
    };
    struct Contact { // of a cluster; the normal points from the first to the second
        int First, Second;
        Vector3 Normal;
        double Depth, Sum = 0; // how far pressed in; impulse so far
        int Round = 0;         // in which the blow arrived
    };
    struct Known { // a touch that was told; Place: where along the normal the sphere was
        SphereTouch::TouchKind Kind;
        int First, Second;
        Vector3 Normal;
        double Place;
    };

    bool InTheClear(const Vector3 &centre, double radius) const;
    void FindHole(int i);
    const Floor *FloorOf(int i) const { return mBusy[i] ? FloorUnder(Spheres[i]) : &mClear; }
    const Floor *FloorUnder(const Sphere &s) const;
    double Height(const Sphere &s) const;
    Vector3 Pull(const Sphere &s, const Floor &floor) const; // of its slopes
    bool Flies(const Sphere &s, const Floor *floor) const;
    void ApplyForces(int i, double seconds);
    void ApplyGravity(int i);
    void FallIntoHole(Sphere &s) const;
    void FallAsleep(int i);
    void NoticeTriggers(int i);
    void LookAhead();

    Event NextEvent() const;
    void MeetSpheres(Event &next) const;
    void MeetWalls(int i, Event &next) const;
    void MeetFloor(int i, Event &next) const;
    void HitWall(const Event &event);
    void HitFloor(const Event &event);
    void HitSphere(int i, int j);
    void GatherCluster(int i, int j);
    void ShareByImpulses();
    void ShareBySprings(double restitution);
    void Push(Contact &contact, double impulse);
    double Closing(const Contact &contact) const;
    void LimitHop(Sphere &s, double verticalBefore) const;
    void ForgetParted();
    void Tell(const SphereTouch &touch);

    StillGeometry mStill;
    Floor mClear; // part of a floor that is free of everything else
    std::vector<Known> mKnown;
    std::vector<Contact> mContacts;
    std::vector<int> mCluster;
    std::vector<double> mForces, mRising;
    std::vector<char> mBusy;    // may meet more than the clear floor and other spheres in this step
    std::vector<Vector3> mSeen; // where the spheres were when the pairs were listed
    std::vector<std::pair<int, int>> mPairs; // those that may meet soon
    std::vector<char> mFalling;              // has been given gravity for the rest of this step
    double mNow = 0, mLeft = 0;              // seconds of this step
    double mStep = 0;
    bool mTired = false; // endless rattling: the rest of the step is without bounce
};

} // namespace Engine
