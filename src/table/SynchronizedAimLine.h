#pragma once
#include "foundation/VantikBehaviour.h"

namespace Engine {
class MeshRenderer;
}
namespace Ordova {
class TableMatch;

// The line on the cloth that shows where a ball will go: laid along a direction, cut at the table's border,
// and as long as the player's cue allows. Placed in the simulation's units; RenderedLine follows it with a
// SynchronizedRenderObject. V2AimHelper hides it at the start of every frame and draws it again.
class SynchronizedAimLine : public VantikBehaviour {
public:
    Engine::Ref<Engine::SceneObject> SimulatedLine, RenderedLine;
    Engine::Ref<Engine::MeshRenderer> QuadRenderer;
    Engine::Ref<Engine::SceneObject> QuadScaleTransform; // its local scale: the line's length (x), width (z)
    Engine::Vector3 QuadColor{1};

    void Initialize(TableMatch &match);
    void SetMarkerRadius(double radius) { mMarkerRadius = radius; } // of the cue ball
    void DrawQuad(Engine::Vector3 position, Engine::Vector3 direction, double alpha);
    void DisableRenderer();

    // The helper stat of the player who aims, 0 to 10, decides the length.
    static double GetFactor(int statCount);
    void UpdateHelperStat(int statCount);
    void SetItemModifier(int statCount);
    void SetDefaultAimLane();
    void ExtendAimLane(); // the full length, until the line is next drawn
    void TrimAtTableBorder(Engine::Vector3 position, Engine::Vector3 direction);

    void OnDestroy() override;

private:
    void OnRenderScaleUpdated(double multiplier);
    Engine::Ref<TableMatch> mMatch;
    Engine::Vector3 mDefaultAimLaneScale{1}, mModifiedAimLaneScale{1};
    double mMarkerRadius = 0.5;
    int mCurrentPlayerHelperStat = 0;
};

} // namespace Ordova
