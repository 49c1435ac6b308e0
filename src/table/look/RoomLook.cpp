#include "engine/core/SceneObject.h"
#include "engine/render/Lamp.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Surroundings.h"
#include "table/TableGeometry.h"
#include "table/TableLayers.h"
#include "table/V2TransparentDecoration.h"
#include "table/look/TableLook.h"
#include "table/look/TableStyle.h"

namespace Ordova {
using Engine::Material;
using Engine::Mesh;
using Engine::SceneObject;
using Engine::Vector2;
using Engine::Vector3;
using Engine::Vector4;
using glm::vec2;
using glm::vec3;
static constexpr double GlowReach = 0.75, GlowStrength = 0.2; // metres; light
static const vec3 Brass(0.78f, 0.56f, 0.25f), Warm(1, 0.80f, 0.52f);

// Lamps are made about the middle of the table, in world places.
static void AddBar(Mesh &mesh, const TableStyle &style) { // a long flat light on two thin ropes
    const float y = float(style.LampHeight), top = float(style.RoomHalfSize.y) - 0.8f;
    const vec2 half = style.LampHalfSize;
    mesh.Current = {.Color = vec3(0.021f), .Roughness = 0.3f};
    mesh.Box({0, y + 0.035f, 0}, {half.x + 0.02f, 0.03f, half.y + 0.02f}, 0.012f);
    mesh.Current = {.Color = vec3(1), .Roughness = 0.5f, .Glow = 0.8f};
    mesh.Box({0, y + 0.004f, 0}, {half.x, 0.004f, half.y}, 0.003f);
    mesh.Current = {.Color = vec3(0.02f), .Roughness = 0.5f};
    for (float side : {-1.f, 1.f})
        mesh.Tube({side * half.x * 0.8f, y + 0.06f, 0}, {side * half.x * 0.8f, top, 0}, 0.0025f, 8);
}

static void AddGlassShade(Mesh &mesh, vec3 at) {
    mesh.Current = {.Color = vec3(0.010f, 0.16f, 0.075f), .Roughness = 0.08f, .Glow = 0.33f};
    mesh.Lathe(at,
               {{0.205f, 0.004f},
                {0.200f, 0.03f},
                {0.175f, 0.085f},
                {0.125f, 0.135f},
                {0.06f, 0.165f},
                {0.035f, 0.172f}},
               40);
    mesh.Current = {.Color = Brass, .Roughness = 0.2f, .Metal = 1};
    mesh.Lathe(at, {{0.202f, -0.002f}, {0.208f, -0.002f}, {0.208f, 0.006f}, {0.204f, 0.007f}}, 40);
    mesh.Current = {.Color = Warm, .Roughness = 0.6f, .Glow = 0.3f};
    mesh.Lathe(at, {{0.122f, 0.130f}, {0.172f, 0.080f}, {0.197f, 0.028f}, {0.203f, 0}}, 40);
    mesh.Current = {.Color = vec3(1, 0.86f, 0.62f), .Roughness = 0.6f, .Glow = 0.42f};
    mesh.Lathe(at, {{0.032f, 0.168f}, {0.122f, 0.130f}}, 40);
    mesh.Current = {.Color = vec3(1), .Roughness = 0.6f, .Glow = 0.95f};
    mesh.Lathe(at, {{0, 0.03f}, {0.035f, 0.05f}, {0.045f, 0.08f}, {0.02f, 0.13f}}, 20);
}

static void AddClothShade(Mesh &mesh, vec3 at, vec2 half) { // a tent open at the bottom
    mesh.Current = {.Color = vec3(0.30f, 0.045f, 0.02f), .Roughness = 0.6f, .Glow = 0.3f};
    for (float side : {-1.f, 1.f})
        for (bool across : {false, true})
            mesh.Grid(2, 2, [&](int x, int y, Mesh::Vertex &v) {
                const vec2 rim = half * (y ? vec2(0.75f, 0.45f) : vec2(1));
                const vec2 corner = across ? vec2(side, x * 2 - 1) : vec2(x * 2 - 1, side);
                v.Position = at + vec3(corner.x * rim.x, y * 0.22f, corner.y * rim.y);
                v.Normal = normalize(across ? vec3(side, 0.4f, 0) : vec3(0, 0.6f, side));
            });
    mesh.Current = {.Color = Brass, .Roughness = 0.3f, .Metal = 1};
    mesh.Box(at + vec3(0, 0.222f, 0), {half.x * 0.76f, 0.006f, half.y * 0.47f}, 0.004f);
    for (float side : {-1.f, 1.f}) {
        mesh.Box(at + vec3(0, 0, side * half.y), {half.x + 0.006f, 0.007f, 0.006f}, 0.003f);
        mesh.Box(at + vec3(side * half.x, 0, 0), {0.006f, 0.007f, half.y + 0.006f}, 0.003f);
    }
    mesh.Current = {.Color = vec3(1, 0.78f, 0.48f), .Roughness = 0.6f, .Glow = 0.55f};
    mesh.Box(at + vec3(0, 0.010f, 0), {half.x - 0.004f, 0.002f, half.y - 0.004f}, 0.001f);
    mesh.Current = {.Color = vec3(1, 0.9f, 0.72f), .Roughness = 0.6f, .Glow = 0.8f};
    for (float bulb : {-0.5f, 0.5f})
        mesh.Lathe(at + vec3(bulb * half.x, 0.003f, 0), {{0, 0}, {0.05f, 0.002f}, {0.07f, 0.008f}}, 24);
}

static void AddShades(Mesh &mesh, const TableStyle &style, bool glass) { // in a row below a brass bar
    const float y = float(style.LampHeight), spacing = float(style.ShadeSpacing),
                top = float(style.RoomHalfSize.y) - 0.8f;
    const vec3 metal = Brass;
    mesh.Current = {.Color = metal, .Roughness = 0.22f, .Metal = 1};
    mesh.Box({0, y + 0.36f, 0}, {spacing * 1.25f, 0.012f, 0.012f}, 0.008f);
    for (float side : {-0.5f, 0.5f})
        mesh.Tube({side * spacing, y + 0.36f, 0}, {side * spacing, top, 0}, 0.006f, 10);
    for (int i = 0; i < style.Shades; ++i) {
        const vec3 at((float(i) - float(style.Shades - 1) / 2) * spacing, y, 0);
        glass ? AddGlassShade(mesh, at) : AddClothShade(mesh, at, vec2(style.ShadeHalfSize));
        mesh.Current = {.Color = metal, .Roughness = 0.22f, .Metal = 1};
        mesh.Lathe(at, {{0.034f, 0.17f}, {0.030f, 0.20f}, {0.010f, 0.21f}, {0.008f, 0.36f}}, 16);
    }
}

void BuildRoomLook(Engine::SceneObject &room, GameType type) {
    const TableStyle &style = TableStyle::Of(type);
    const TableGeometry &table = TableGeometry::Of(type);
    const Vector2 field = Vector2(table.Length, table.Width) / 2. * table.RenderScale;
    const double floor = table.FloorHeight * table.RenderScale;
    room.Add<Engine::Surroundings>([&](Engine::Surroundings &walls) {
        walls.Walls = std::make_shared<Material>(style.Room);
        walls.Walls->Set("_Table", field + table.RailWidth * table.RenderScale);
        walls.Lowest = {-style.RoomHalfSize.x, floor, -style.RoomHalfSize.z};
        walls.Highest = {style.RoomHalfSize.x, floor + style.RoomHalfSize.y, style.RoomHalfSize.z};
        walls.LightFromAbove = style.RoomLight;
        walls.LightFromBelow = style.Cloth * 0.55;
        walls.GroundHalfSize = field;
        walls.Ground = std::make_shared<Material>("table-ground");
        Vector4 corner(0), side(0);
        for (const auto &pocket : table.Pockets())
            (pocket.Number == 2 || pocket.Number == 5 ? side : corner) =
                Vector4(std::abs(pocket.Centre.x), std::abs(pocket.Centre.z), pocket.Shape.HoleRadius, 0) *
                table.RenderScale;
        walls.Ground->Set("_Corner", corner);
        walls.Ground->Set("_Side", side);
    });
    Engine::SceneObject &lamp = room.Child("Lamp");
    lamp.Transform.LocalPosition.y = style.LampHeight;
    lamp.Add<Engine::Lamp>([&](Engine::Lamp &light) {
        light.HalfSize = style.LampHalfSize;
        light.Color = style.LampColor;
        light.Level = style.LampLevel;
        light.Shades = style.Shades;
        light.ShadeSpacing = style.ShadeSpacing;
        light.Shade = style.ShadeHalfSize;
    });
    auto mesh = std::make_shared<Mesh>();
    style.Shades == 1 ? AddBar(*mesh, style) : AddShades(*mesh, style, IsPocketless(type));
    Engine::SceneObject &shades = room.Child("TableLamp");
    auto &shadesLook = shades.Add<Engine::MeshRenderer>([&](Engine::MeshRenderer &renderer) {
        renderer.Mesh = mesh;
        renderer.Material = std::make_shared<Material>("solid");
        renderer.Material->TwoSided = true;
    });
    auto &glow = shades.Child("Glow").Add<Engine::LineRenderer>([&](Engine::LineRenderer &band) {
        const Vector3 end{style.LampHalfSize.x + GlowReach, 0, 0}, middle{0, style.LampHeight, 0};
        band.Points = {middle - end, middle + end};
        band.StartWidth = band.EndWidth = 2 * GlowReach;
        band.StartColor = band.EndColor = Vector4(style.LampColor * style.LampColor, GlowStrength);
        band.Pattern.x = GlowReach / end.x; // share of the length over which it fades
        band.Material = std::make_shared<Material>("glow", Material::Blending::Add);
        band.Material->Order = 2;
    });
    shades.Layer = glow.Object().Layer = TableLayers::Decoration;
    shades.Add<V2TransparentDecoration>([&](V2TransparentDecoration &fading) { // for cameras above it
        fading.TableLampLod0 = shadesLook;
        fading.Glow = glow;
        fading.DefaultTableLampMat = shadesLook.Material;
        fading.TransparentTableLampMat =
            std::make_shared<Material>("solid", Material::Blending::Blend, "#define FADING\n");
        fading.TransparentTableLampMat->TwoSided = true;
        fading.LampBottom = style.LampHeight;
    });
}

} // namespace Ordova
