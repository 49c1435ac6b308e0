#include "table/look/CueLook.h"
#include "backend/HelperManager.h"
#include "engine/render/ContactShadow.h"
#include "engine/render/MeshRenderer.h"
#include "foundation/QuickConfig.h"
#include "table/CueStickModel.h"
#include "table/look/CueEffects.h"
#include <algorithm>
#include <stdexcept>

namespace Ordova {
using Engine::Material;
using Engine::Mesh;
using Engine::Vector3;
using glm::vec2;
using glm::vec3;

static constexpr int Sides = 48;

// Radius and distance from the tip, in metres.
static const vec2 Profile[] = {{0, 0.0008f},      {0.0040f, 0.0004f}, {0.0055f, 0.0018f}, {0.0060f, 0.0035f},
                               {0.0062f, 0.024f}, {0.0095f, 0.74f},   {0.0145f, 1.42f},   {0.0140f, 1.445f},
                               {0.010f, 1.452f},  {0, CueLength}};

static std::shared_ptr<Mesh> CueMesh() {
    static std::weak_ptr<Mesh> shared;
    auto mesh = shared.lock();
    if (mesh) return mesh;
    shared = mesh = std::make_shared<Mesh>();
    for (int i = 0; i + 1 < int(std::size(Profile)); ++i)
        mesh->Grid(Sides + 1, 2, [&](int x, int y, Mesh::Vertex &v) {
            const float angle = float(2 * Engine::Pi) * float(x) / Sides, c = std::cos(angle),
                        s = std::sin(angle);
            const vec2 p = Profile[i + y], along = normalize(Profile[i + 1] - Profile[i]);
            v.Position = {p.x * c, p.x * s, -p.y};
            v.Normal = {along.y * c, along.y * s, along.x};
            v.Texture = {float(x) / Sides, p.y};
        });
    return mesh;
}

Engine::SceneObject &BuildCueModel(Engine::SceneObject &parent, const CueDesign &design) {
    Engine::SceneObject &cue = parent.Child("CueModel");
    cue.Transform.LocalScale = Vector3(CueUnitsPerMetre);
    cue.Add<Engine::MeshRenderer>([&](Engine::MeshRenderer &renderer) {
        renderer.Mesh = CueMesh();
        renderer.Material = std::make_shared<Material>("cue");
        renderer.Material->Set("_Shaft", design.Shaft);
        renderer.Material->Set("_Points", design.Points);
        renderer.Material->Set("_Butt", design.Butt);
        renderer.Material->Set("_Rings", design.Rings);
        renderer.Material->Set("_Chalk", design.Chalk);
        renderer.Material->Set("_Grain", design.Grain);
        renderer.Material->Set("_Wrap", design.Wrap);
        renderer.Material->Set("_Jewel", design.Jewel);
        renderer.Material->Set("_Inlay", Engine::Vector4(design.Inlay, design.Glow));
        renderer.Material->Set("_Pattern", double(design.Pattern));
    });
    Engine::SceneObject &shadow = cue.Child("CueShadow");
    shadow.Transform.LocalRotation = Engine::FromEuler({0, 180, 0});
    shadow.Add<Engine::ContactShadow>([](Engine::ContactShadow &rod) {
        rod.Length = CueLength;
        rod.Radius = 0.006;
        rod.EndRadius = 0.0145;
    });
    AddCueEffect(cue.Add<CueStickModel>(), design);
    return cue;
}

static Vector3 ReadColour(const std::string &text) { // "#RRGGBB", as pictures have it
    size_t end = 0;
    const int value = text.size() == 7 && text[0] == '#' ? std::stoi(text.substr(1), &end, 16) : 0;
    if (end != 6) throw std::invalid_argument("no colour: " + text);
    const Vector3 shown = Vector3(value >> 16, value >> 8 & 255, value & 255) / 255.;
    return glm::pow(shown, Vector3(2.2));
}

static CueDesign ReadDesign(const std::string &text) {
    CueDesign design;
    const std::pair<const char *, Vector3 &> colours[] = {
        {"Shaft", design.Shaft}, {"Points", design.Points}, {"Butt", design.Butt},
        {"Rings", design.Rings}, {"Chalk", design.Chalk},   {"Grain", design.Grain},
        {"Wrap", design.Wrap},   {"Inlay", design.Inlay},   {"Jewel", design.Jewel}};
    QuickConfig lines;
    lines.ReadConfigFromText(text);
    for (const auto &[name, colour] : colours)
        if (const std::string *value = lines.GetConfig(name)) colour = ReadColour(*value);
    if (!lines.GetConfig("Grain")) design.Grain = design.Butt * 0.45;
    if (const std::string *value = lines.GetConfig("Glow")) design.Glow = std::stod(*value);
    if (const std::string *value = lines.GetConfig("Pattern"))
        design.Pattern = HelperManager::ParseEnum<enum CueDesign::Pattern>(*value);
    if (const std::string *value = lines.GetConfig("Effect"))
        design.Effect = HelperManager::ParseEnum<enum CueDesign::Effect>(*value);
    return design;
}

Engine::ObjectTemplate ReadCueModel(const std::string &text) {
    try {
        return [design = ReadDesign(text)](Engine::SceneObject &parent) -> Engine::SceneObject & {
            return BuildCueModel(parent, design);
        };
    } catch (const std::exception &) {
        return {};
    }
}

} // namespace Ordova
