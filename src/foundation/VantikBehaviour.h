#pragma once
#include "engine/core/SceneObject.h"
#include <typeinfo>

namespace Engine {
class AudioSource;
class Camera;
class Collider;
class Renderable;
class SphereBody;
class Widget;
} // namespace Engine

namespace Ordova {

// Base of the game's own components. Gives the parts of its scene object cheaply enough for every frame: a
// part is looked up once, and again while there is none or after it was destroyed. Whoever asks for a part
// includes the header of its type.
class VantikBehaviour : public Engine::Component {
public:
    Engine::SceneObject &gameObject() const { return Object(); }
    Engine::Transform &transform() const { return Object().Transform; }

    template <class T = Engine::Renderable> // a MeshRenderer holds its mesh
    T *renderer() const {
        return Part<T>(mRenderer);
    }
    template <class T = Engine::Collider>
    T *collider() const {
        return Part<T>(mCollider);
    }
    template <class T = Engine::SphereBody>
    T *rigidbody() const {
        return Part<T>(mRigidbody);
    }
    template <class T = Engine::Camera>
    T *camera() const {
        return Part<T>(mCamera);
    }
    template <class T = Engine::AudioSource>
    T *audio() const {
        return Part<T>(mAudio);
    }
    template <class T = Engine::Widget> // a widget is its own rectangle and its own canvas group
    T *rectTransform() const {
        return Part<T>(mWidget);
    }
    template <class T = Engine::Widget>
    T *canvasGroup() const {
        return Part<T>(mWidget);
    }

private:
    struct Kept {
        Engine::Ref<Engine::Component> Part;
        const std::type_info *As = nullptr; // what it was looked up as
    };
    template <class T>
    T *Part(Kept &kept) const {
        if (!kept.Part || kept.As != &typeid(T)) kept = {Object().Find<T>(), &typeid(T)};
        return static_cast<T *>(kept.Part.Get());
    }
    mutable Kept mRenderer, mCollider, mRigidbody, mCamera, mAudio, mWidget;
};

} // namespace Ordova
