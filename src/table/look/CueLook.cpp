#include "table/look/CueLook.h"
#include "engine/render/ContactShadow.h"
#include "engine/render/MeshRenderer.h"
#include "table/CueStickModel.h"

namespace Ordova {
using Engine::Material;
using Engine::Mesh;
using Engine::Vector3;
using glm::vec2;
using glm::vec3;

static constexpr double UnitsPerMetre = 17.32; // of a pool table; on a snooker table cues are a bit shorter
static constexpr float Length = 1.453f;        // metres

// Radius and distance from the tip, in metres.
static const vec2 Profile[] = {{0, 0.0008f},      {0.0040f, 0.0004f}, {0.0055f, 0.0018f}, {0.0060f, 0.0035f},
                               {0.0062f, 0.024f}, {0.0095f, 0.74f},   {0.0145f, 1.42f},   {0.0140f, 1.445f},
                               {0.010f, 1.452f},  {0, Length}};

static std::shared_ptr<Mesh> CueMesh() {
    static std::weak_ptr<Mesh> shared;
    auto mesh = shared.lock();
    if (mesh) return mesh;
    shared = mesh = std::make_shared<Mesh>();
    for (int i = 0; i + 1 < int(std::size(Profile)); ++i)
        mesh->Grid(17, 2, [&](int x, int y, Mesh::Vertex &v) {
            const float angle = float(2 * Engine::Pi) * float(x) / 16, c = std::cos(angle),
                        s = std::sin(angle);
            const vec2 p = Profile[i + y], along = normalize(Profile[i + 1] - Profile[i]);
            v.Position = {p.x * c, p.x * s, -p.y};
            v.Normal = {along.y * c, along.y * s, along.x};
            v.Texture = {float(x) / 16, p.y};
        });
    return mesh;
}

// The cue upright with its tip on top, lit from the left, as the power bar shows it.
static Engine::PicturePtr CuePicture(const CueDesign &design) {
    auto picture = std::make_shared<Engine::Picture>();
    picture->Width = 32;
    picture->Height = 1024;
    picture->Pixels.resize(size_t(picture->Width) * picture->Height * 4);
    const double middle = picture->Width / 2.;
    for (int y = 0; y < picture->Height; ++y) {
        const double at = Length * (y + 0.5) / picture->Height;
        const double half = (0.42 + 0.58 * at / Length) * (middle - 1);
        for (int x = 0; x < picture->Width; ++x) {
            const double across = (x + 0.5 - middle) / half;
            const double point = 0.80 + 0.27 * std::abs(across); // where the butt's points begin
            Vector3 color = at < 0.012 ? design.Chalk : at < 0.03 ? Vector3(0.82, 0.79, 0.70) : design.Shaft;
            if (at > point) color = design.Points;
            if (at > point + 0.03) color = design.Butt;
            if (std::abs(at - 0.74) < 0.008 || std::abs(at - 1.33) < 0.008) color = design.Rings;
            const double shade = std::max(1.1 - 0.9 * (across + 0.35) * (across + 0.35), 0.1);
            uint8_t *pixel = &picture->Pixels[(size_t(y) * picture->Width + x) * 4];
            for (int i = 0; i < 3; ++i)
                pixel[i] = uint8_t(255 * std::pow(std::min(color[i] * shade, 1.), 1 / 2.2));
            pixel[3] = uint8_t(255 * std::clamp((1 - std::abs(across)) * half + 0.5, 0., 1.));
        }
    }
    return picture;
}

Engine::SceneObject &BuildCueModel(Engine::SceneObject &parent, const CueDesign &design) {
    Engine::SceneObject &cue = parent.Child("CueModel");
    cue.Transform.LocalScale = Vector3(UnitsPerMetre);
    cue.Add<Engine::MeshRenderer>([&](Engine::MeshRenderer &renderer) {
        renderer.Mesh = CueMesh();
        renderer.Material = std::make_shared<Material>("cue");
        renderer.Material->Set("_Shaft", design.Shaft);
        renderer.Material->Set("_Points", design.Points);
        renderer.Material->Set("_Butt", design.Butt);
        renderer.Material->Set("_Rings", design.Rings);
        renderer.Material->Set("_Chalk", design.Chalk);
    });
    Engine::SceneObject &shadow = cue.Child("CueShadow");
    shadow.Transform.LocalRotation = Engine::FromEuler({0, 180, 0});
    shadow.Add<Engine::ContactShadow>([](Engine::ContactShadow &rod) {
        rod.Length = Length;
        rod.Radius = 0.006;
        rod.EndRadius = 0.0145;
    });
    cue.Add<CueStickModel>([&](CueStickModel &model) { model.GuiTexture = CuePicture(design); });
    return cue;
}

} // namespace Ordova
