#include "table/LaserCuePBladeCreator.h"
#include "engine/render/MeshRenderer.h"

namespace Ordova {
inline namespace UI {
using Engine::Mesh;
using glm::vec2;
using glm::vec3;

void LaserCuePBladeCreator::OnStart() {
    auto mesh = std::make_shared<Mesh>();
    const double body = BladeHeight * (1 - BladeTipPercent);
    AddFrustum(*mesh, body, BottomRadius, TopRadius, 0, true);
    AddFrustum(*mesh, BladeHeight - body, TopRadius, TopRadius * BladeTipRadiusPercent, body, false);
    MeshFilter->Mesh = mesh;
}

// One end is closed: the lower or the upper one.
void LaserCuePBladeCreator::AddFrustum(Mesh &mesh, double height, double bottomRadius, double topRadius,
                                       double at, bool closedBelow) const {
    const auto around = [&](int side) {
        const double angle = 2 * Engine::Pi * side / NumberOfSides;
        return vec2(std::cos(angle), std::sin(angle));
    };
    mesh.Grid(NumberOfSides + 1, 2, [&](int x, int y, Mesh::Vertex &v) {
        const vec2 way = around(x);
        v.Position =
            vec3(way.x, 0, way.y) * float(y ? topRadius : bottomRadius) + vec3(0, at + y * height, 0);
        v.Normal = {way.x, 0, way.y};
        v.Texture = {float(x) / float(NumberOfSides), y};
    });
    const float level = float(closedBelow ? at : at + height),
                radius = float(closedBelow ? bottomRadius : topRadius);
    const vec3 normal(0, closedBelow ? -1 : 1, 0);
    const unsigned middle = mesh.Add({0, level, 0}, normal, {0.5f, 0.5f});
    for (int side = 0; side <= NumberOfSides; ++side) {
        const vec2 way = around(side);
        const unsigned corner = mesh.Add({way.x * radius, level, way.y * radius}, normal, 0.5f + 0.5f * way);
        if (side) mesh.Triangle(middle, corner - 1, corner);
    }
}

} // namespace UI
} // namespace Ordova
