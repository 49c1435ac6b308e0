#include "table/TableGeometry.h"
#include "table/TableData.h"

namespace Ordova {
using Engine::Vector3;

const TableGeometry &TableGeometry::Of(GameType type) {
    return TableData::Of(type).Geometry;
}

std::vector<TableGeometry::Pocket> TableGeometry::Pockets() const {
    std::vector<Pocket> pockets;
    if (!HasPockets()) return pockets;
    const double x = Length / 2, z = Width / 2, diagonal = std::sqrt(0.5),
                 inset = Corner.Mouth * diagonal / 2;
    auto add = [&](const PocketShape &shape, Vector3 mouth, Vector3 out) {
        pockets.push_back(
            {int(pockets.size()) + 1, shape, mouth, out, mouth + out * (shape.Shelf + shape.HoleRadius)});
    };
    auto corner = [&](double sx, double sz) {
        add(Corner, {sx * (x - inset), 0, sz * (z - inset)}, {sx * diagonal, 0, sz * diagonal});
    };
    corner(-1, -1);
    add(Side, {0, 0, -z}, {0, 0, -1});
    corner(1, -1);
    corner(1, 1);
    add(Side, {0, 0, z}, {0, 0, 1});
    corner(-1, 1);
    return pockets;
}

Vector3 TableGeometry::Pocket::Goal(Vector3 from) const {
    constexpr double hanging = 0.5; // units before the mouth from which it counts as in it
    return glm::dot(Mouth - from, Out) > hanging ? Mouth : Centre;
}

std::optional<TableGeometry::PocketWay> TableGeometry::PocketAhead(Vector3 from, Vector3 direction) const {
    constexpr double reach = 1.3; // units from a pocket's middle: what passes nearer runs into it
    std::optional<PocketWay> first;
    for (const Pocket &pocket : Pockets()) {
        const Vector3 way{pocket.Centre.x - from.x, 0, pocket.Centre.z - from.z};
        const double along = glm::dot(way, direction);
        if (along <= 0 || Engine::Length(way - along * direction) > reach) continue;
        if (!first || along < first->Distance) first = {pocket, along};
    }
    return first;
}

std::vector<TableGeometry::Cushion> TableGeometry::Cushions() const {
    std::vector<Cushion> cushions;
    const double x = Length / 2, z = Width / 2, corner = Corner.Mouth * std::sqrt(0.5), side = Side.Mouth / 2;
    auto add = [&](Vector3 from, Vector3 to, Vector3 normal, const PocketShape &atFrom,
                   const PocketShape &atTo) {
        Cushion cushion{from, to, normal, {}};
        const Vector3 along = Engine::Normalized(to - from);
        auto jaw = [&](Vector3 &end, Vector3 outward, const PocketShape &pocket) {
            if (pocket.Mouth <= 0) return;
            const double turn = pocket.JawTurn * Engine::DegreesToRadians;
            const double cut =
                pocket.TipRadius * std::tan(turn / 2); // the rounding takes this from both lines
            const Vector3 away = outward * std::cos(turn) - normal * std::sin(turn), corner = end;
            end = corner - outward * cut;
            cushion.Jaws.push_back({end - normal * pocket.TipRadius, corner + away * cut,
                                    corner + away * pocket.JawLength, pocket.TipRadius});
        };
        jaw(cushion.Start, -along, atFrom);
        jaw(cushion.End, along, atTo);
        cushions.push_back(std::move(cushion));
    };
    for (const double s : {-1., 1.}) {
        const Vector3 inward{0, 0, -s};
        if (HasPockets()) {
            add({-x + corner, 0, s * z}, {-side, 0, s * z}, inward, Corner, Side);
            add({side, 0, s * z}, {x - corner, 0, s * z}, inward, Side, Corner);
        } else
            add({-x, 0, s * z}, {x, 0, s * z}, inward, Corner, Corner);
        add({s * x, 0, -z + corner}, {s * x, 0, z - corner}, {-s, 0, 0}, Corner, Corner);
    }
    return cushions;
}
} // namespace Ordova
