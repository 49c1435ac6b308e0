#pragma once
#include "foundation/VantikBehaviour.h"

namespace Engine {
class LineRenderer;
}
namespace Ordova {
class TableMatch;

// The line on the cloth that shows where a ball will go: as long and as wide as the player's cue allows, and
// no farther than to the table's border. V2AimHelper hides it at the start of every frame and draws it again.
// Places and lengths are the simulation's, in units.
class SynchronizedAimLine : public VantikBehaviour {
public:
    Engine::Ref<Engine::LineRenderer> Line;
    double FullLength = 12;                         // for the best of cues
    double ThinnestWidth = 0.012, FullWidth = 0.07; // for none and for the best; metres, as it is drawn

    void Initialize(TableMatch &match) { mMatch = match; }
    void Draw(Engine::Vector3 from, Engine::Vector3 direction, double alpha);
    void Draw(const std::vector<Engine::Vector3> &way, double alpha); // as it is
    void DisableRenderer();

    // The helper stat of the player who aims, 0 to 10, decides length and width.
    static double GetFactor(int statCount);
    void UpdateHelperStat(int statCount) { mHelperStat = statCount; }
    double Length() const { return LengthUpTo(FullLength); } // on a free table

private:
    double LengthUpTo(double free) const; // what there is before the border
    double FreeWay(Engine::Vector3 from, Engine::Vector3 direction) const;

    Engine::Ref<TableMatch> mMatch;
    int mHelperStat = 0;
};

} // namespace Ordova
