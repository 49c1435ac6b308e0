#pragma once
#include "table/TableSimulation.h"
#include <optional>

namespace Ordova {

// Where the balls of a table lie, in the table's order; none: off the table.
using BallPlaces = std::vector<std::optional<Engine::Vector3>>;

// What a shot did, as far as a judge asks.
struct ShotOutcome {
    int FirstBall = -1, SecondBall = -1; // that the cue ball met, in order; -1: none
    int Cushions = 0;                    // that the cue ball met before the second ball
    uint32_t Railed = 0;                 // a bit for each ball that reached a cushion after the first contact
    std::vector<int> Pocketed;           // object balls, in order
    bool IsCueBallLost = false;          // pocketed, or off the table
    bool IsBallLost = false;             // an object ball left the table
    BallPlaces Balls;                    // as they lie at the end
};

// Plays shots on a copy of the match's table, a piece at a time. What it answers comes true in the match, to
// the last bit, if the same shot is played there.
class ShotTrial {
public:
    enum class End { Rest, FirstBall, SecondBall }; // of a trial; it also ends when the cue ball is lost

    explicit ShotTrial(GameType game) : mTable(TableData::Of(game)) {}
    void Begin(const BallPlaces &balls, int cueBall, const OrdovaNetwork::HitBallData &shot, End end);
    // Goes on until the end, or until the work is used up: then it is false, and work negative. A unit of work
    // takes about a tenth of a microsecond.
    bool Run(int &work);
    const ShotOutcome &Outcome() const { return mOutcome; }

private:
    void Note(const Engine::SphereTouch &touch);
    void NoteTaken(int ball);
    bool IsOver() const;
    void Finish();

    TableSimulation mTable;
    ShotOutcome mOutcome;
    int mCueBall = 0, mSteps = 0;
    End mEnd = End::Rest;
};

} // namespace Ordova
