#pragma once
#include "ai/ShotTrial.h"
#include "challenges/ChallengeManager.h"

// Wins steps of challenges: tries shots out on a copy of the table, and looks ahead, so that the next one can
// be made as well. Only uses what every cue can do.
class StepSolver {
public:
    explicit StepSolver(Ordova::V2VantikGameManager &match);

    // From how the balls lie. None: it knows no way.
    std::optional<OrdovaNetwork::HitBallData> NextShot();

    // The share of plain shots at the balls, all around and with three strengths, that score at once: how
    // easy it is.
    double Ease();

private:
    struct Position {
        Ordova::BallPlaces Balls;
        int ToDo = 0;      // balls to pot, or points
        int ShotsLeft = 0; // more than are needed where there is no limit
        bool IsRedOn = true;
    };
    Position Now() const;
    std::vector<OrdovaNetwork::HitBallData> Candidates(const Position &position) const;
    std::vector<OrdovaNetwork::HitBallData> PotsOf(const Position &position) const;
    OrdovaNetwork::HitBallData Shot(Engine::Vector3 direction, double pull, Engine::Vector2 spin) const;
    // None: it fails the step.
    std::optional<Position> After(const Position &position, const OrdovaNetwork::HitBallData &shot,
                                  Ordova::ShotTrial::Care care);
    bool CanBeWon(const Position &position);
    bool IsOn(const Position &position, int ball) const;
    int PointsOf(int ball) const; // in snooker

    Ordova::V2VantikGameManager &mMatch;
    Ordova::ChallengeManager &mChallenge;
    Ordova::ShotTrial mTrial;
    int mTrialsLeft = 0;
};
