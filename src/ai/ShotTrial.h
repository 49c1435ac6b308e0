#pragma once
#include "table/TableSimulation.h"
#include <algorithm>
#include <bitset>
#include <optional>

namespace Ordova {

// Where the balls of a table lie, in the table's order; none: off the table.
using BallPlaces = std::vector<std::optional<Engine::Vector3>>;
using BallSet = std::bitset<32>; // by their number in that order

// What a shot did, as far as a judge asks.
struct ShotOutcome {
    int FirstBall = -1, SecondBall = -1; // that the cue ball met, in order; -1: none
    int Cushions = 0;                    // that the cue ball met before the second ball
    BallSet Railed;                      // those that reached a cushion after the first contact
    std::vector<int> Pocketed;           // object balls, in order
    bool IsCueBallLost = false;          // pocketed, or off the table
    bool IsBallLost = false;             // an object ball left the table
    BallPlaces Balls;                    // as they lie at the end

    bool HasPocketed(int ball) const { return std::ranges::count(Pocketed, ball) > 0; }
};

// Plays shots on a copy of the match's table, a piece at a time.
class ShotTrial {
public:
    enum class Care {
        Exact, // what it answers comes true in the match, to the last bit, if the same shot is played there
        Quick  // six times as fast: right in about 49 of 50 shots, and a few tenths of a unit off at the end
    };
    // Of a trial. With SecondBall, it also ends when the cue ball won't meet one any more.
    enum class End { Rest, SecondBall };

    explicit ShotTrial(GameType game) : mData(TableData::Of(game)), mTable(mData) {}
    void Begin(const BallPlaces &balls, int cueBall, const OrdovaNetwork::HitBallData &shot, End end,
               Care care);
    // Goes on until the end, or until the work is used up: then it is false, and work negative. A million
    // units of work take one core about 15 milliseconds.
    bool Run(int &work);
    const ShotOutcome &Outcome() const { return mOutcome; }

private:
    void Note(const Engine::SphereTouch &touch);
    void NoteTaken(const Engine::TriggerEntry &taken);
    void StepQuickly();
    bool IsOver() const;
    void Finish();

    const TableData &mData;
    TableSimulation mTable;
    ShotOutcome mOutcome;
    int mCueBall = 0;
    double mTime = 0; // seconds since the stroke
    End mEnd = End::Rest;
    Care mCare = Care::Exact;
};

} // namespace Ordova
