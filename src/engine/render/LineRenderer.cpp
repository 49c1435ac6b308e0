#include "engine/render/LineRenderer.h"
#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/render/Mesh.h"

namespace Engine {

LineRenderer::LineRenderer() : mBand(std::make_shared<Mesh>()) {
    static const auto line = std::make_shared<Engine::Material>("line", Engine::Material::Blending::Blend);
    Material = line;
}

void LineRenderer::Collect(SceneDraws &draws, const Camera &camera) const {
    const int last = int(Points.size()) - 1;
    if (last < 1) return;
    const Vector3 first = MoveTowards(Points[0], Points[1], StartGap);
    const Vector3 end = MoveTowards(Points[last], Points[last - 1], EndGap);
    if (last == 1 && glm::dot(end - first, Points[1] - Points[0]) <= 0) return;
    const auto point = [&](int i) { return i == 0 ? first : i == last ? end : Points[i]; };
    const Transform &viewer = camera.Object().Transform;
    // Colours may be brighter than a mesh can hold: the object's colour carries the brightest.
    const Vector4 brightest = glm::max(glm::max(StartColor, EndColor), Vector4(1e-6));
    struct Row {
        int Point;
        Vector3 Along;
    };
    std::vector<Row> rows;
    for (int i = 0; i <= last; ++i) {
        const Vector3 before = Normalized(point(i) - point(std::max(i - 1, 0))),
                      after = Normalized(point(std::min(i + 1, last)) - point(i));
        const bool corner = i > 0 && i < last && glm::dot(before, after) < 0.5;
        rows.push_back({i, corner ? before : before + after});
        if (corner) rows.push_back({i, after}); // both arms end squarely
    }
    mBand->Clear();
    mBand->Grid(2, int(rows.size()), [&](int x, int row, Mesh::Vertex &v) {
        const auto &[y, along] = rows[row];
        const double share = double(y) / last;
        const Vector3 toViewer = Height                ? Up
                                 : camera.Orthographic ? -viewer.Forward()
                                                       : viewer.Position() - point(y);
        const Vector3 side = Normalized(glm::cross(along, toViewer));
        const double half = (StartWidth + (EndWidth - StartWidth) * share) * WidthMultiplier / 2;
        const Vector4 color = (StartColor + (EndColor - StartColor) * share) / brightest;
        v.Position = point(y) + side * (x ? half : -half);
        if (Height) v.Position.y = float(*Height);
        v.Normal = Normalized(toViewer);
        v.Texture = {share, x};
        v.Color = glm::u8vec4(Vector4(glm::sqrt(Vector3(color)), color.a) * 255.);
    });
    draws.push_back({Material.get(), mBand.get(), Matrix4(1), brightest, Pattern});
}

void TrailRenderer::Clear() {
    Points.clear();
    mTimes.clear();
}

void TrailRenderer::OnAfterFrame() {
    const double now = World().Time();
    size_t old = 0;
    while (Lifetime > 0 && old < mTimes.size() && mTimes[old] < now - Lifetime) ++old;
    Points.erase(Points.begin(), Points.begin() + long(old));
    mTimes.erase(mTimes.begin(), mTimes.begin() + long(old));
    const Vector3 place = Object().Transform.Position();
    if (Recording && (Points.empty() || Length(place - Points.back()) >= Spacing)) Record(place);
}
void TrailRenderer::Record(Vector3 place) {
    Points.push_back(place);
    mTimes.push_back(World().Time());
}

} // namespace Engine
