#pragma once
#include "engine/core/Component.h"
#include "engine/math/Math.h"
#include <optional>

namespace Engine {

struct CastHit {
    SceneObject *Object = nullptr; // gives Tag, Layer and Transform
    double Distance = 0;
    Vector3 Point{0}, Normal{0}; // the normal points out of what was hit
};

// Something that casts see, on its object's Layer. Switch the component or its object off and nothing sees
// or meets it. The world's PhysicsScene must have been made before the first one.
class Collider : public Component {
public:
    static constexpr double Skin = 1e-4; // what overlaps by less than this merely touches

    void OnEnable() override;
    void OnDisable() override;

    // Where a sphere on its way first touches this; radius 0 is a ray. The direction has length 1.
    std::optional<CastHit> Cast(Vector3 from, double radius, Vector3 direction, double length) const;
    virtual bool Overlaps(Vector3 centre, double radius) const = 0;

protected:
    struct Hit {
        double Distance;
        Vector3 Point, Normal;
    };
    virtual std::optional<Hit> Meet(Vector3 from, double radius, Vector3 direction, double length) const = 0;
    static std::optional<Hit> MeetSphere(Vector3 centre, double own, Vector3 from, double radius,
                                         Vector3 direction, double length);
};

} // namespace Engine
