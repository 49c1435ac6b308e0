#include "table/TableData.h"
#include "engine/storage/Files.h"
#include "table/TableLayers.h"
#include <algorithm>
#include <array>
#include <sstream>
#include <stdexcept>

namespace Ordova {
using Engine::Vector3;
namespace {
// The lines of a file: names with their values. The table's own file wins over the common one.
class Numbers {
public:
    void Read(const std::string &name) {
        const auto text = Engine::ReadContent("tables/" + name + ".txt");
        if (!text) throw std::runtime_error("content/tables: no file for " + name);
        std::istringstream lines(*text);
        for (std::string line; std::getline(lines, line);) {
            std::istringstream words(line.substr(0, line.find('#')));
            std::string key, value;
            if (words >> key && std::getline(words, value)) mValues[key] = value;
        }
    }
    double Number(const std::string &key) const {
        std::istringstream words = Words(key);
        double number;
        if (words >> number && (words >> std::ws).eof()) return number;
        throw std::runtime_error("content/tables: no number for " + key);
    }
    double Positive(const std::string &key) const {
        const double number = Number(key);
        if (number > 0) return number;
        throw std::runtime_error("content/tables: " + key + " must be more than 0");
    }
    Engine::Curve Curve(const std::string &key) const {
        std::vector<Engine::Curve::Key> keys;
        std::istringstream words = Words(key);
        char comma;
        for (Engine::Curve::Key k; words >> k.At >> comma >> k.Value;) keys.push_back(k);
        const auto goesBack = [](auto &a, auto &b) { return a.At >= b.At; };
        const bool inOrder = std::ranges::adjacent_find(keys, goesBack) == keys.end();
        if (keys.empty() || !words.eof() || !inOrder)
            throw std::runtime_error("content/tables: no curve for " + key);
        return keys;
    }
    Vector3 Place(const std::string &key) const {
        std::istringstream words = Words(key);
        Vector3 place{0};
        if (words >> place.x >> place.z && (words >> std::ws).eof()) return place;
        throw std::runtime_error("content/tables: no place for " + key);
    }
    std::istringstream Words(const std::string &key) const {
        const auto found = mValues.find(key);
        if (found == mValues.end()) throw std::runtime_error("content/tables: missing " + key);
        return std::istringstream(found->second);
    }

private:
    std::map<std::string, std::string> mValues;
};

TableGeometry::PocketShape ReadPocket(const Numbers &n, const std::string &name) {
    return {n.Positive(name + ".Mouth"),     n.Number(name + ".JawTurn"), n.Positive(name + ".TipRadius"),
            n.Positive(name + ".JawLength"), n.Number(name + ".Shelf"),   n.Positive(name + ".HoleRadius")};
}
} // namespace

void TableFeel::ApplyTo(Engine::SphereSolver &solver) const {
    solver.Gravity = Gravity;
    solver.BetweenSpheres = {BallRestitution, BallFriction};
}

const TableData &TableData::Of(GameType type) {
    static const std::array<TableData, 6> tables{Read(GameType(0)), Read(GameType(1)), Read(GameType(2)),
                                                 Read(GameType(3)), Read(GameType(4)), Read(GameType(5))};
    return tables.at(size_t(type));
}

TableData TableData::Read(GameType type) {
    Numbers n;
    n.Read("common");
    n.Read(IsPocketless(type) ? "carom" : IsSnooker(type) ? "snooker" : "pool");
    TableData t;
    for (auto [name, field] :
         std::initializer_list<std::pair<const char *, double *>>{{"RenderScale", &t.Geometry.RenderScale},
                                                                  {"Length", &t.Geometry.Length},
                                                                  {"Width", &t.Geometry.Width},
                                                                  {"BallRadius", &t.Geometry.BallRadius},
                                                                  {"NoseHeight", &t.Geometry.NoseHeight},
                                                                  {"RailTop", &t.Geometry.RailTop},
                                                                  {"CushionWidth", &t.Geometry.CushionWidth},
                                                                  {"RailWidth", &t.Geometry.RailWidth},
                                                                  {"Gravity", &t.Feel.Gravity}})
        *field = n.Positive(name);
    t.Geometry.FloorHeight = n.Number("FloorHeight");
    for (auto [name, field] : std::initializer_list<std::pair<const char *, double *>>{
             {"SlidingFriction", &t.Feel.SlidingFriction},
             {"RollingFriction", &t.Feel.RollingFriction},
             {"PivotFriction", &t.Feel.PivotFriction},
             {"ClothBounce", &t.Feel.ClothBounce},
             {"Drag", &t.Feel.Drag},
             {"AngularDrag", &t.Feel.AngularDrag},
             {"BallRestitution", &t.Feel.BallRestitution},
             {"BallFriction", &t.Feel.BallFriction},
             {"CushionRestitution", &t.Feel.CushionRestitution},
             {"CushionFriction", &t.Feel.CushionFriction},
             {"JawRestitution", &t.Feel.JawRestitution},
             {"JawFriction", &t.Feel.JawFriction},
             {"LinerBounce", &t.Feel.LinerBounce},
             {"MouthSlope", &t.Feel.MouthSlope},
             {"RailSlope", &t.Feel.RailSlope},
             {"SpinLoseMultiplier", &t.Feel.SpinLoseMultiplier},
             {"RackPlay", &t.RackPlay}})
        if ((*field = n.Number(name)) < 0)
            throw std::runtime_error(std::string("content/tables: negative ") + name);
    for (auto [name, curve] : std::initializer_list<std::pair<const char *, Engine::Curve *>>{
             {"VelocitySpinRatio", &t.Curves.VelocitySpinRatio},
             {"NoSpinBounceAngles", &t.Curves.NoSpinBounceAngles},
             {"StraightSpinBounceAngles", &t.Curves.StraightSpinBounceAngles},
             {"CounterSpinBounceAngles", &t.Curves.CounterSpinBounceAngles},
             {"SpinChangeByAngle", &t.Curves.SpinChangeByAngle},
             {"StraightSpinLossRatio", &t.Curves.StraightSpinLossRatio},
             {"CounterSpinLossRatio", &t.Curves.CounterSpinLossRatio},
             {"HorizontalRollingSkid", &t.Curves.HorizontalRollingSkid}})
        *curve = n.Curve(name);
    if (!IsPocketless(type)) {
        t.Geometry.Corner = ReadPocket(n, "Corner");
        t.Geometry.Side = ReadPocket(n, "Side");
    }

    auto place = [&](const std::string &name, Vector3 at) {
        t.BallNames.push_back(name);
        t.Balls[name] = {at.x, t.Geometry.BallRadius, at.z};
    };
    auto placeAll = [&](std::initializer_list<const char *> names) {
        for (const char *name : names) place(name, n.Place(name));
    };
    // Rows of touching balls, from the apex on.
    auto rack = [&](const std::string &prefix, const char *order) {
        std::istringstream words = n.Words(order);
        std::vector<std::vector<std::string>> rows(1);
        for (std::string word; words >> word;)
            if (word == "/")
                rows.emplace_back();
            else
                rows.back().push_back(word);
        const double radius = t.Geometry.BallRadius;
        for (size_t row = 0; row < rows.size(); ++row)
            for (size_t i = 0; i < rows[row].size(); ++i) {
                const double aside = 2 * double(i) - double(rows[row].size()) + 1;
                t.Rack.push_back(prefix + rows[row][i]);
                place(t.Rack.back(),
                      n.Place("RackApex") + Vector3(double(row) * std::sqrt(3.), 0, aside) * radius);
            }
    };
    placeAll({"BallWhite"});
    switch (type) {
    case GameType::EightBall: rack("Ball_", "EightBallRack"); break;
    case GameType::NineBall: rack("Ball_", "NineBallRack"); break;
    case GameType::Carom:
    case GameType::ThreeCushion: placeAll({"BallYellow", "BallRed"}); break;
    case GameType::Snooker:
    case GameType::SixRedSnooker:
        rack("RedBall_", type == GameType::Snooker ? "SnookerRack" : "SixRedRack");
        placeAll({"YellowBall", "GreenBall", "BrownBall", "BlueBall", "PinkBall", "BlackBall"});
    }
    return t;
}

uint64_t TableData::RackSeed(const std::string &matchId) {
    uint64_t seed = 0;
    for (const char letter : matchId) seed = seed * 31 + uint8_t(letter);
    return seed;
}
std::map<std::string, Vector3> TableData::RackByHand(uint64_t seed) const {
    auto places = Balls;
    const auto miss = [&] { // -1..1 from a generator of its own: other draws of the game don't disturb it
        seed = seed * 6364136223846793005u + 1442695040888963407u;
        return double(seed >> 33) / double(1u << 30) - 1;
    };
    // Spread from the apex just so far that none can overlap.
    const double spread = 1 + 3 * RackPlay / (2 * Geometry.BallRadius);
    for (const std::string &name : Rack) {
        const Vector3 apex = Balls.at(Rack.front()), aside{miss(), 0, miss()};
        places[name] = apex + (Balls.at(name) - apex) * spread + aside * RackPlay;
    }
    return places;
}

std::vector<TablePart> TableData::Parts() const {
    const TableGeometry &g = Geometry;
    std::vector<TablePart> parts;
    auto wall = [&](Vector3 from, Vector3 to, Vector3 normal, Engine::Surface material) {
        const double length = Engine::Length(to - from);
        return Engine::Wall{from, (to - from) / length, normal, length, g.NoseHeight, material, -1};
    };
    const Engine::Surface jawMaterial{Feel.JawRestitution, Feel.JawFriction};
    for (const TableGeometry::Cushion &c : g.Cushions()) {
        Engine::StillGeometry shape;
        shape.Walls.push_back(
            wall(c.Start, c.End, c.Normal, {Feel.CushionRestitution, Feel.CushionFriction}));
        for (const TableGeometry::Jaw &jaw : c.Jaws) {
            const Vector3 along = Engine::Normalized(jaw.End - jaw.Start), across{along.z, 0, -along.x};
            const Vector3 normal = glm::dot(jaw.Start - jaw.ArcCentre, across) > 0 ? across : -across;
            shape.Walls.push_back(wall(jaw.Start, jaw.End, normal, jawMaterial));
            shape.Posts.push_back({jaw.ArcCentre, jaw.Radius, g.NoseHeight, jawMaterial, -1});
        }
        parts.push_back({"Cushion", "Border", TableLayers::Borders, std::move(shape)});
    }

    const double x = g.Length / 2, z = g.Width / 2, rail = g.RailWidth;
    auto floor = [&](double minX, double maxX, double minZ, double maxZ, double height, Vector3 slope) {
        return Engine::Floor{minX,
                             maxX,
                             minZ,
                             maxZ,
                             height,
                             Feel.ClothBounce,
                             Feel.SlidingFriction,
                             Feel.RollingFriction,
                             Feel.PivotFriction,
                             slope,
                             -1};
    };
    TablePart bed{"Bed", "Base", TableLayers::Frame, {}}, frame{"Frame", "Frame", TableLayers::Frame, {}};
    bed.Shape.Floors.push_back(floor(-x - rail, x + rail, -z - rail, z + rail, 0, Vector3(0)));
    for (const TableGeometry::Pocket &p : g.Pockets())
        bed.Shape.Holes.push_back({p.Centre, p.Out, p.Shape.HoleRadius, p.Shape.Shelf + p.Shape.HoleRadius,
                                   p.Shape.Mouth, g.NoseHeight + g.BallRadius, Feel.MouthSlope,
                                   Feel.LinerBounce});
    // Whatever comes to lie on the rails rolls off outwards.
    for (const double s : {-1., 1.}) {
        frame.Shape.Floors.push_back(floor(-x - rail, x + rail, s < 0 ? -z - rail : z, s < 0 ? -z : z + rail,
                                           g.NoseHeight, Vector3(0, 0, s * Feel.RailSlope)));
        frame.Shape.Floors.push_back(floor(s < 0 ? -x - rail : x, s < 0 ? -x : x + rail, -z, z, g.NoseHeight,
                                           Vector3(s * Feel.RailSlope, 0, 0)));
    }
    parts.push_back(std::move(bed));
    parts.push_back(std::move(frame));
    return parts;
}

std::vector<Engine::TriggerBox> TableData::Triggers() const {
    const double deep = -2.5 * Geometry.BallRadius, room = 1000; // all of the ball is below the cloth
    std::vector<Engine::TriggerBox> boxes;
    for (const TableGeometry::Pocket &p : Geometry.Pockets()) {
        const double r = p.Shape.HoleRadius;
        boxes.push_back({p.Centre + Vector3(-r, deep - 2, -r), p.Centre + Vector3(r, deep, r), p.Number});
    }
    boxes.push_back({{-room, -100, -room}, {room, Geometry.FloorHeight + Geometry.BallRadius, room}, 0});
    return boxes;
}
} // namespace Ordova
