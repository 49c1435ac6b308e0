#pragma once
#include "engine/core/World.h"
#include <map>
#include <memory>

namespace Engine {

// Loads scenes by name. A scene is a function that builds its objects below a root of its own; what hangs
// elsewhere below the world's root survives every load. Loads and unloads happen at the end of the frame.
// What a builder throws leaves World::Frame: without its scene the game can't go on.
class SceneManager {
public:
    using Builder = std::function<void(SceneObject &root)>;
    struct LoadOperation {
        bool Done = false;
    };
    enum class LoadMode { Single, Additive }; // Single first unloads all loaded scenes

    Event<const std::string &> SceneLoaded, SceneUnloaded;

    explicit SceneManager(World &world);
    ~SceneManager();
    void Register(const std::string &name, Builder builder);
    bool CanLoad(const std::string &name) const { return mBuilders.count(name) > 0; }
    std::shared_ptr<LoadOperation> Load(const std::string &name, LoadMode mode = LoadMode::Single);
    void Unload(const std::string &name);
    void ReloadActive() { Load(mActive); }
    const std::string &ActiveScene() const { return mActive; } // the last one loaded singly

private:
    struct Request {
        std::string Name;
        LoadMode Mode;
        std::shared_ptr<LoadOperation> Operation; // none: unload
    };
    void CarryOut();
    void Remove(const std::string &name);

    World &mWorld;
    std::map<std::string, Builder> mBuilders;
    std::map<std::string, Ref<SceneObject>> mLoaded;
    std::vector<Request> mRequests;
    std::string mActive;
};

} // namespace Engine
