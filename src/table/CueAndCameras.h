#pragma once

namespace Engine {
class SceneObject;
}
namespace Ordova {
class V2TableCamController;
struct TableGeometry;
class TableMatch;

// Makes everything that a player aims, shoots and looks with: the cue, its drawn copy and aim line, the cue
// camera, the focus camera, the tour of the room, and the camera manager. Sets them in the game manager. Call
// it while the match scene is built, before the table is made.
void BuildCueAndCameras(Engine::SceneObject &scene, TableMatch &match);

// Makes the cameras that belong to a table, above, beside and over it, and fills their controller. The drawn
// table must have its middle at the world's origin.
void BuildTableCameras(Engine::SceneObject &table, const TableGeometry &geometry,
                       V2TableCamController &controller);

} // namespace Ordova
