#pragma once
#include "engine/core/Component.h"
#include "engine/core/Transform.h"
#include <string>
#include <vector>

namespace Engine {
enum Hook : uint8_t { StepHook, FrameHook, AfterFrameHook, HookCount };

// A node of the scene: a name, a place, components, children. Owned by its parent; make one with Child.
class SceneObject {
public:
    std::string Name;
    std::string Tag;
    int Layer = 0;
    const int Id; // unique in the world, never used again
    Engine::Transform Transform{*this};

    Engine::World &World() const { return mWorld; }
    SceneObject *Parent() const { return mParent; }
    const std::vector<SceneObject *> &Children() const { return mChildren; }
    SceneObject &Child(std::string name, bool active = true); // makes a new one
    enum class Keep { LocalPlace, WorldPlace };
    void SetParent(SceneObject &parent, Keep keep = Keep::WorldPlace);
    void SetSiblingIndex(int index); // 0 is first; past the end is last

    bool ActiveSelf() const { return mActive; }
    bool Active() const { return mActiveInHierarchy; }
    void SetActive(bool active);
    void Destroy(); // with all below it, at the end of the frame

    // set fills the new component's fields before its OnCreate.
    template <class T, class Set, class... A>
        requires std::is_invocable_v<Set, T &>
    T &Add(Set set, A &&...a) {
        T *component = new T(std::forward<A>(a)...);
        set(*component);
        Attach(component, Overrides<T>(), T::AfterOrder);
        return *component;
    }
    template <class T, class... A>
    T &Add(A &&...a) {
        return Add<T>([](T &) {}, std::forward<A>(a)...);
    }

    // The first component that is a T: here, here or below (inactive ones too), here or above. None: nullptr.
    template <class T>
    T *Find() const {
        for (Component *c : mComponents)
            if (T *t = dynamic_cast<T *>(c); t && !c->mDying) return t;
        return nullptr;
    }
    template <class T>
    T *FindBelow() const {
        if (T *t = Find<T>()) return t;
        for (SceneObject *child : mChildren)
            if (T *t = child->FindBelow<T>()) return t;
        return nullptr;
    }
    template <class T>
    T *FindAbove() const {
        for (const SceneObject *o = this; o; o = o->mParent)
            if (T *t = o->Find<T>()) return t;
        return nullptr;
    }
    template <class T>
    void FindAll(std::vector<T *> &found) const { // here and below, inactive ones too
        for (Component *c : mComponents)
            if (T *t = dynamic_cast<T *>(c); t && !c->mDying) found.push_back(t);
        for (SceneObject *child : mChildren) child->FindAll(found);
    }
    SceneObject *FindChild(const std::string &path) const;  // "Name/Name"
    SceneObject *FindObject(const std::string &name) const; // here or below, by exact name, active ones only

    uint32_t Slot() const { return mSlot; }

private:
    friend class World;
    friend class Component;
    SceneObject(Engine::World &world, std::string name, SceneObject *parent);
    ~SceneObject();

    template <class T>
    static constexpr unsigned Overrides() {
        using Inherited = void (Component::*)();
        return (!std::is_same_v<decltype(&T::OnStep), Inherited>) << StepHook |
               (!std::is_same_v<decltype(&T::OnFrame), Inherited>) << FrameHook |
               (!std::is_same_v<decltype(&T::OnAfterFrame), Inherited>) << AfterFrameHook;
    }
    void Attach(Component *component, unsigned hooks, int afterOrder);
    void RefreshActive();

    Engine::World &mWorld;
    SceneObject *mParent;
    std::vector<SceneObject *> mChildren;
    std::vector<Component *> mComponents;
    uint32_t mSlot = Slots::Take();
    bool mActive = true, mActiveInHierarchy = true, mDying = false;
};

} // namespace Engine
