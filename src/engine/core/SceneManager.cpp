#include "engine/core/SceneManager.h"
#include <stdexcept>

namespace Engine {
SceneManager::SceneManager(World &world) : mWorld(world) {
    world.Provide(*this);
    world.LoadScenes = [this] { CarryOut(); };
}
SceneManager::~SceneManager() {
    mWorld.Withdraw(*this);
    mWorld.LoadScenes = nullptr;
}
void SceneManager::Register(const std::string &name, Builder builder) {
    mBuilders[name] = std::move(builder);
}
std::shared_ptr<SceneManager::LoadOperation> SceneManager::Load(const std::string &name, LoadMode mode) {
    if (!CanLoad(name)) throw std::invalid_argument("no scene " + name);
    auto operation = std::make_shared<LoadOperation>();
    mRequests.push_back({name, mode, operation});
    return operation;
}
void SceneManager::Unload(const std::string &name) {
    mRequests.push_back({name, LoadMode::Additive, nullptr});
}

void SceneManager::Remove(const std::string &name) {
    auto found = mLoaded.find(name);
    if (found == mLoaded.end()) return;
    if (found->second) found->second->Destroy();
    mLoaded.erase(found);
    mWorld.Flush();
    SceneUnloaded(name);
}
void SceneManager::CarryOut() {
    for (const Request &request : std::exchange(mRequests, {})) {
        if (!request.Operation) {
            Remove(request.Name);
            continue;
        }
        if (request.Mode == LoadMode::Single) {
            while (!mLoaded.empty()) Remove(std::string(mLoaded.begin()->first));
            mActive = request.Name;
        } else
            Remove(request.Name);
        SceneObject &root = mWorld.Root().Child(request.Name);
        mLoaded[request.Name] = root;
        mBuilders.at(request.Name)(root);
        request.Operation->Done = true;
        SceneLoaded(request.Name);
    }
}
} // namespace Engine
