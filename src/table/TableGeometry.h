#pragma once
#include "engine/math/Math.h"
#include "foundation/MatchKinds.h"
#include <optional>
#include <vector>

namespace Ordova {

// The measurements of a table, the same for its physics and its looks. Lengths are units of the simulation,
// angles degrees; the cloth lies at height 0 with its middle at the origin, its long side along x.
struct TableGeometry {
    struct PocketShape {
        double Mouth = 0;     // between the points where the lines of cushion nose and jaw meet; 0: no pocket
        double JawTurn = 0;   // of the jaw against its cushion
        double TipRadius = 0; // rounding between cushion and jaw
        double JawLength = 0; // from that point to the jaw's end
        double Shelf = 0;     // cloth from the mouth to the edge of the hole
        double HoleRadius = 0; // a ball whose centre is this near the hole's middle finds no cloth
    };
    struct Pocket {
        int Number = 0; // 1 to 6, round the table from the corner at -x, -z; 2 and 5 are the side pockets
        PocketShape Shape;
        Engine::Vector3 Mouth{0};  // middle of the mouth, in the line of the jaw tips
        Engine::Vector3 Out{0};    // from the table into the pocket, length 1
        Engine::Vector3 Centre{0}; // of the hole

        // Where a ball that lies there has to go: the middle of the mouth, or the hole if it hangs in that.
        Engine::Vector3 Goal(Engine::Vector3 from) const;
    };
    struct Jaw { // one end of a cushion: an arc from the nose to a straight jaw
        Engine::Vector3 ArcCentre{0}, Start{0}, End{0}; // the straight part
        double Radius = 0;
    };
    struct Cushion {
        Engine::Vector3 Start{0}, End{0}; // the straight part of the nose
        Engine::Vector3 Normal{0};        // towards the table
        std::vector<Jaw> Jaws;            // at Start, at End; none at a corner without a pocket
    };

    double RenderScale = 1;       // metres a unit
    double Length = 0, Width = 0; // between the noses of opposite cushions
    double BallRadius = 0.5;
    double NoseHeight = 0;                  // of the cushions' edge above the cloth
    double RailTop = 0;                     // height of the wood behind the cushions
    double CushionWidth = 0, RailWidth = 0; // from the nose to the wood; from the nose to the table's outside
    double FloorHeight = 0;                 // of the room, below the cloth: negative
    PocketShape Corner, Side;

    bool HasPockets() const { return Corner.Mouth > 0; }
    std::vector<Pocket> Pockets() const;
    struct PocketWay {
        Pocket To;
        double Distance; // to beside its middle
    };
    // The first pocket into which a ball runs that nothing stops; direction is level and of length 1.
    std::optional<PocketWay> PocketAhead(Engine::Vector3 from, Engine::Vector3 direction) const;
    std::vector<Cushion> Cushions() const;

    static const TableGeometry &Of(GameType type); // from content/tables
};

} // namespace Ordova
