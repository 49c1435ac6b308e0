#include "engine/core/SceneObject.h"
#include "engine/core/RunningRoutine.h"
#include "engine/core/World.h"
#include <algorithm>
#include <stdexcept>

namespace Engine {
uint32_t Slots::Take() {
    if (Free.empty()) {
        Generation.push_back(1);
        return uint32_t(Generation.size() - 1);
    }
    const uint32_t slot = Free.back();
    Free.pop_back();
    return slot;
}
void Slots::Release(uint32_t slot) {
    ++Generation[slot];
    Free.push_back(slot);
}
void ThrowEmptyRef(const char *type) {
    throw std::runtime_error(std::string("used while empty: ") + type);
}

SceneObject::SceneObject(Engine::World &world, std::string name, SceneObject *parent)
    : Name(std::move(name)), Id(++world.mLastObjectId), mWorld(world), mParent(parent) {
    if (parent) parent->mChildren.push_back(this);
}
SceneObject::~SceneObject() {
    for (Component *c : mComponents) delete c;
}
SceneObject &SceneObject::Child(std::string name, bool active) {
    if (mDying) throw std::logic_error("child of a destroyed object: " + name);
    auto *child = new SceneObject(mWorld, std::move(name), this);
    child->mActive = active;
    child->mActiveInHierarchy = active && mActiveInHierarchy;
    return *child;
}
void SceneObject::SetParent(SceneObject &parent, Keep keep) {
    if (!mParent) throw std::logic_error("the root has no parent");
    if (mDying || parent.mDying) throw std::logic_error("moved while being destroyed: " + Name);
    for (SceneObject *o = &parent; o; o = o->mParent)
        if (o == this) throw std::logic_error("an object can't hang below itself: " + Name);
    const Vector3 position = Transform.Position(), scale = Transform.Scale();
    const Quaternion rotation = Transform.Rotation();
    std::erase(mParent->mChildren, this);
    mParent = &parent;
    parent.mChildren.push_back(this);
    if (keep == Keep::WorldPlace) {
        Transform.SetPosition(position);
        Transform.SetRotation(rotation);
        Transform.LocalScale = scale / parent.Transform.Scale();
    }
    RefreshActive();
}
void SceneObject::SetSiblingIndex(int index) {
    auto &siblings = mParent->mChildren;
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + std::clamp(index, 0, int(siblings.size())), this);
}
void SceneObject::SetActive(bool active) {
    if (mActive == active) return;
    mActive = active;
    RefreshActive();
}
void SceneObject::RefreshActive() {
    std::vector<Component *> changed;
    auto visit = [&](auto &self, SceneObject &o) -> void {
        const bool active = o.mActive && !o.mDying && (!o.mParent || o.mParent->mActiveInHierarchy);
        if (active == o.mActiveInHierarchy) return;
        o.mActiveInHierarchy = active;
        changed.insert(changed.end(), o.mComponents.begin(), o.mComponents.end());
        for (SceneObject *child : o.mChildren) self(self, *child);
    };
    visit(visit, *this);
    mWorld.Settle(changed);
    if (!mActiveInHierarchy)
        mWorld.StopIf([](RunningRoutine &r) { return !r.Owner->mObject->mActiveInHierarchy; });
}
void SceneObject::Attach(Component *component, unsigned hooks, int afterOrder) {
    std::unique_ptr<Component> fresh(component);
    if (mDying) {
        Slots::Release(component->mSlot);
        throw std::logic_error("component on a destroyed object: " + Name);
    }
    component->mObject = this;
    mComponents.push_back(fresh.release());
    for (int h = 0; h < HookCount; ++h)
        if (hooks >> h & 1) mWorld.mFresh[h].push_back({component, h == AfterFrameHook ? afterOrder : 0});
    if (mActiveInHierarchy) mWorld.Settle({component});
}
void SceneObject::Destroy() {
    mWorld.mDoomed.push_back(this);
}

SceneObject *SceneObject::FindChild(const std::string &path) const {
    const size_t cut = path.find('/');
    for (SceneObject *child : mChildren)
        if (child->Name == path.substr(0, cut))
            return cut == path.npos ? child : child->FindChild(path.substr(cut + 1));
    return nullptr;
}
SceneObject *SceneObject::FindObject(const std::string &name) const {
    if (!mActiveInHierarchy) return nullptr;
    if (Name == name) return const_cast<SceneObject *>(this);
    for (SceneObject *child : mChildren)
        if (SceneObject *found = child->FindObject(name)) return found;
    return nullptr;
}
} // namespace Engine
