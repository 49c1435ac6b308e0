#pragma once
#include "ai/ShotTrial.h"

namespace Ordova {

// Follows a cue ball on its way: over the cloth in a few long pieces, off cushions and off a ball as this
// table has it. The other balls never move, so that a trace takes a microsecond or two, and isn't always
// right: ShotTrial has the last word. For tables without pockets.
class CueBallTracer {
public:
    struct Limits {
        double Fullest = 0, Thinnest = 90; // first contact that is followed; degrees, 0: full
        int MostCushions = 3;              // before the second ball
    };
    struct Path {
        int FirstBall = -1, SecondBall = -1;      // that it meets; -1: none
        int CushionsBefore = 0, Cushions = 0;     // before the first ball, before the second one
        double Aside = 0;                         // units by which it passes the second ball's middle
        Engine::Vector3 FirstEnd{0};              // where it is when it first meets anything
        Engine::Vector3 LastPlace{0}, LastWay{0}; // as it left the last thing that it met
    };

    explicit CueBallTracer(GameType game);
    Path Trace(const BallPlaces &balls, int cueBall, const OrdovaNetwork::HitBallData &shot,
               const Limits &limits) const;

private:
    struct Meeting {
        double Share = 1; // of a piece of way, until then
        int Ball = -1;
        Engine::Vector3 Normal{0}; // from what it meets to the cue ball; none: it meets nothing
    };
    double NextPiece(const Engine::Sphere &ball) const; // seconds that it may be taken to go straight
    Engine::Sphere After(const Engine::Sphere &ball, double seconds) const; // no more than those
    Meeting Meet(const BallPlaces &balls, int cueBall, int met, Engine::Vector3 from,
                 Engine::Vector3 way) const;
    void BounceOffCushion(Engine::Sphere &ball, Engine::Vector3 normal) const;
    void BounceOffBall(Engine::Sphere &ball, Engine::Vector3 normal) const;

    const TableData &mData;
    const double mRadius;
    CushionResponse mCushions;
};

} // namespace Ordova
