#include "table/look/TableLook.h"
#include "engine/render/DetailLevels.h"
#include "engine/render/MeshRenderer.h"
#include "table/look/TableMeshes.h"

namespace Ordova {
using Engine::Material;
using Engine::SceneObject;
using Engine::Vector2;
using Engine::Vector4;

static SceneObject &Show(SceneObject &parent, const char *name, std::shared_ptr<Engine::Mesh> mesh,
                         std::shared_ptr<Material> material) {
    SceneObject &piece = parent.Child(name);
    piece.Layer = parent.Layer;
    piece.Add<Engine::MeshRenderer>([&](auto &renderer) {
        renderer.Mesh = std::move(mesh);
        renderer.Material = std::move(material);
    });
    return piece;
}

void BuildTableLook(SceneObject &drawnTable, GameType type) {
    const TableGeometry &geometry = TableGeometry::Of(type);
    const TableStyle &style = TableStyle::Of(type);
    const TableMeshes meshes(geometry, style);
    const auto cloth = [&](const char *defines) {
        auto material = std::make_shared<Material>("cloth", Material::Blending::Opaque, defines);
        material->Set("_Color", style.Cloth);
        material->Set("_Sheen", style.Sheen);
        return material;
    };
    const auto planks = [&](std::string defines) {
        auto material = std::make_shared<Material>("wood", Material::Blending::Opaque, std::move(defines));
        material->Set("_Dark", style.DarkWood);
        material->Set("_Light", style.LightWood);
        const double wide = geometry.CushionWidth * geometry.RenderScale;
        material->Set("_Rail", Vector2(wide, geometry.RailWidth * geometry.RenderScale - wide));
        return material;
    };
    const std::string sights[] = {"#define DIAMONDS\n", "#define DOTS\n", ""};
    const auto wood = planks(sights[style.Sights]);

    Show(drawnTable, "RailTops", meshes.RailTops(), planks("#define TOP\n" + sights[style.Sights]));
    Show(drawnTable, "Rails", meshes.Rails(), wood);
    Show(drawnTable, "Cushions", meshes.Cushions(), cloth("#define CUSHION\n"));
    Show(drawnTable, "Bed", meshes.Bed(), cloth(""));
    if (geometry.HasPockets()) {
        const auto leather = std::make_shared<Material>("solid");
        leather->Order = 1; // what the bed hides needn't be painted
        Show(drawnTable, "Pockets", meshes.Pockets(), leather);
    }
    const auto ink = std::make_shared<Material>("ink", Material::Blending::Blend);
    ink->Order = -2;
    Show(drawnTable, "Markings", meshes.Markings(type), ink);
    drawnTable.Add<Engine::DetailLevels>([&](auto &levels) {
        for (const bool fine : {true, false})
            levels.Levels.push_back(Show(drawnTable, "Legs", meshes.Legs(IsSnooker(type), fine), wood));
        levels.Force(0);
    });
}

} // namespace Ordova
