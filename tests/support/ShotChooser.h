#pragma once
#include "match/V2VantikGameManager.h"
#include "table/TableSimulation.h"

// Finds shots that count, by playing them on a copy of the table. Directions and places are the simulation's.
class ShotChooser {
public:
    struct Shot {
        Engine::Vector3 Direction{1, 0, 0};
        double Pull = 0.3; // of the power bar
        bool Counts = false;
    };

    explicit ShotChooser(const Ordova::V2VantikGameManager &match);
    Shot Choose();           // if none counts, one that meets the right ball first, if there is any
    Engine::Vector3 Place(); // a free place for the cue ball in hand, behind an easy ball if there is one

private:
    struct Line {                         // to pot a ball, as if it were alone
        Engine::Vector3 Ghost{0}, Way{0}; // where the cue ball meets it; from it to the pocket
        double Cost = 0;
    };
    std::vector<Line> Lines(const Engine::Vector3 *from) const; // the easiest first
    enum Outcome { Foul, Legal, Scored };
    Outcome Try(const Shot &shot);
    bool IsClear(Engine::Vector3 from, Engine::Vector3 to, const Engine::SceneObject &except) const;
    bool MayHit(int ball) const;

    const Ordova::V2VantikGameManager &mMatch;
    const Ordova::TableGeometry &mTable;
    Ordova::TableSimulation mCopy;
    int mCueBall = 0; // its index
};
