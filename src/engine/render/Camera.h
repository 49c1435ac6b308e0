#pragma once
#include "engine/math/Ray.h"
#include "engine/render/Registered.h"

namespace Engine {

// A camera. It stands where its scene object stands and looks along the object's forward axis. The renderer
// draws through the enabled one; of several, through the one enabled last.
//
// Screen points are in pixels from the lower left corner. Works without a window: the size comes from the
// world's Screen, or is 1920 x 1080 when there is none.
class Camera : public Registered<Camera> {
public:
    // Screens narrower than this see as much from left to right as it does.
    static constexpr double NarrowestAspect = 16 / 9.;

    bool Orthographic = false;
    double FieldOfView = 40;     // from the lower to the upper edge, in degrees; perspective only
    double OrthographicSize = 1; // half the height that is seen, in metres; orthographic only
    double NearPlane = 0.05, FarPlane = 30;
    static constexpr int PictureLayer = 31;     // of CameraPicture
    uint32_t LayerMask = ~(1u << PictureLayer); // bit n shows the scene objects of layer n
    bool ColorGrading = true;                   // vignette and warmth
    double BackgroundBlur = 0.5;                // 0 sharp .. 1 far out of focus

    static Matrix4 Perspective(double fieldOfView, double aspect, double nearPlane, double farPlane);
    static Matrix4 Box(double left, double right, double bottom, double top, double nearPlane,
                       double farPlane);

    Matrix4 View() const; // world to camera: x right, y up, z towards the viewer. The one place that mirrors
    Matrix4 Projection() const;
    bool SeesLayer(int layer) const { return LayerMask >> (layer & 31) & 1; }

    // z is the distance in front of the camera, in metres; negative behind it.
    Vector3 WorldToScreen(Vector3 point) const;
    // The point under a screen point, z metres in front of the camera. An orthographic camera answers with
    // the right x and z of the ground, seen from above, for every depth, also 0.
    Vector3 ScreenToWorld(Vector3 screen) const;
    Ray ScreenToRay(Vector2 screen) const; // starts at the near plane
};

} // namespace Engine
