#pragma once
#include "engine/render/Renderable.h"
#include <optional>
#include <vector>

namespace Engine {
class Mesh;

// A band through points of the world. Its width and colour run evenly from the first point to the last.
class LineRenderer : public Renderable {
public:
    std::vector<Vector3> Points;                                    // world space
    double StartWidth = 0.01, EndWidth = 0.01, WidthMultiplier = 1; // metres
    double StartGap = 0, EndGap = 0;                                // metres that are left out at the ends
    std::optional<double> Height;       // lies flat at this height; without it, the band faces the camera
    Vector4 Pattern{0};                 // for the shader
    Vector4 StartColor{1}, EndColor{1}; // linear; above 1 it glows

    LineRenderer(); // with a soft-edged, see-through material
    void Collect(SceneDraws &draws, const Camera &camera) const override;

private:
    std::shared_ptr<Mesh> mBand;
};

// A line that records where its object has been.
class TrailRenderer : public LineRenderer {
public:
    double Spacing = 0.01; // metres between two recorded places
    double Lifetime = 0;   // seconds until a place is forgotten; 0 never
    bool Recording = true;
    static constexpr int AfterOrder = 1000; // after everything has moved

    void Record(Vector3 place); // a corner that it turned between two frames
    void Clear();
    void OnAfterFrame() override;

private:
    std::vector<double> mTimes;
};

} // namespace Engine
