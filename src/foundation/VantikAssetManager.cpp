#include "foundation/VantikAssetManager.h"
#include "engine/core/SceneManager.h"
#include "engine/net/HttpClient.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Files.h"
#include "foundation/Logger.h"
#include <fstream>
#include <nlohmann/json.hpp>

namespace Ordova {
using Engine::Picture;
using Engine::PicturePtr;

static constexpr std::string_view FileScheme = "file://";

static std::string Replace(std::string text, std::string_view what, std::string_view with) {
    for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size())
        text.replace(at, what.size(), with);
    return text;
}
static std::string Address(const std::string &url) {
    return Replace(url, " ", "%20");
}

void VantikAssetManager::OnCreate() {
    World().Get<Engine::SceneManager>().SceneUnloaded.Add(this, [this](auto &) { mTextures.clear(); });
}

void VantikAssetManager::DownloadTexture(const std::string &url, Engine::Component &owner,
                                         PicturePtr defaultTexture, TextureHandler onTextureLoad) {
    const std::pair key(Address(url), owner.Object().Id);
    if (auto known = mTextures.find(key); known != mTextures.end()) {
        const auto texture = known->second; // the handler may unload it
        return onTextureLoad(texture);
    }
    const Engine::Ref<Engine::Component> asker(owner);
    Fetch<PicturePtr>(key.first, key.first, Picture::Decode, [=, this](PicturePtr texture) {
        if (!texture) {
            Logger::Log("Download Texture Error: " + key.first);
            texture = defaultTexture;
        }
        if (!texture || !asker) return;
        mTextures[key] = texture;
        onTextureLoad(texture);
    });
}

// From the disk, else from the network and then to the disk, where the name tells it from others. Nothing
// when there is nothing to be had that can be read.
template <class T>
void VantikAssetManager::Fetch(const std::string &address, const std::string &name, Reader<T> read,
                               std::function<void(const T &)> done) {
    const bool local = address.starts_with(FileScheme);
    const auto file = local ? std::filesystem::path(Replace(address.substr(FileScheme.size()), "%20", " "))
                            : Engine::UserFolder() / (Engine::Hex(Engine::Md5(name)) + ".dat");
    struct Result {
        T Content{};
        bool HadFile = false, CouldWrite = true;
    };
    const auto result = std::make_shared<Result>();
    const auto ask = [=, this] {
        World().Get<Engine::HttpClient>().Get(this, {address}, [=, this](const Engine::HttpAnswer &answer) {
            if (!answer.Succeeded()) return done({});
            mWork.Add(
                [=, bytes = answer.Body] {
                    result->Content = read(bytes);
                    // Not by Engine::WriteFile, which waits for the disk: what a crash cut off is noticed.
                    if (result->Content)
                        result->CouldWrite = bool(std::ofstream(file, std::ios::binary) << bytes);
                },
                [=] {
                    if (!result->CouldWrite) Logger::Log("CachedFileWriteError: " + file.string());
                    done(result->Content);
                });
        });
    };
    mWork.Add(
        [=] {
            const auto bytes = Engine::ReadFile(file);
            result->HadFile = bytes.has_value();
            if (bytes) result->Content = read(*bytes);
        },
        [=] {
            if (result->Content) return done(result->Content);
            if (result->HadFile) Logger::LogWarning("Of another kind, or damaged: " + file.string());
            local ? done({}) : ask();
        });
}
void VantikAssetManager::OnFrame() {
    for (const auto &done : mWork.Finish()) World().Guard("picture", done);
}

void VantikAssetManager::UnloadTexture(const std::string &url, const Engine::Component &owner) {
    mTextures.erase({Address(url), owner.Object().Id});
}
void VantikAssetManager::UnloadTexture(const PicturePtr &texture, const Engine::Component &owner) {
    const auto found = std::ranges::find_if(mTextures, [&](auto &entry) {
        return entry.first.second == owner.Object().Id && entry.second == texture;
    });
    if (found != mTextures.end()) mTextures.erase(found);
}

void VantikAssetManager::DownloadFacebookProfileTexture(const std::string &url, Engine::Component &owner,
                                                        TextureHandler onTextureLoad) {
    auto &profile = mProfiles[url];
    if (const auto texture = profile.Texture.lock()) return onTextureLoad(texture);
    const bool underWay = bool(profile.Waiting);
    profile.Owner = owner;
    profile.Waiting = std::move(onTextureLoad);
    if (underWay) return;

    auto &http = World().Get<Engine::HttpClient>();
    http.Get(this, {url}, [=, this, &http](const Engine::HttpAnswer &answer) {
        if (!answer.Succeeded()) return FinishProfile(url, nullptr);
        const auto json = nlohmann::json::parse(answer.Body, nullptr, false);
        const auto where = "/data/url"_json_pointer;
        const bool named = json.is_object() && json.contains(where) && json[where].is_string();
        http.Get(this, {named ? json[where].get<std::string>() : Address(url)},
                 [=, this](const Engine::HttpAnswer &picture) {
                     if (!picture.Succeeded()) return FinishProfile(url, nullptr);
                     const auto face = std::make_shared<PicturePtr>();
                     mWork.Add([=, bytes = picture.Body] { *face = Picture::Decode(bytes); },
                               [=, this] { FinishProfile(url, *face); });
                 });
    });
}

void VantikAssetManager::FinishProfile(const std::string &url, const PicturePtr &texture) {
    auto &profile = mProfiles[url];
    profile.Texture = texture;
    const auto waiting = std::exchange(profile.Waiting, {});
    if (!texture)
        Logger::Log("DownloadFacebookTexture Error: " + url);
    else if (profile.Owner)
        waiting(texture);
}

void VantikAssetManager::DownloadAssetBundle(const std::string &url, Engine::Component &owner,
                                             ModelHandler onAssetBundleLoaded) {
    Bundle &bundle = mBundles[url];
    bundle.Waiting.emplace(bundle.UnderWay ? bundle.Waiting.end() : bundle.Waiting.begin(), owner,
                           std::move(onAssetBundleLoaded));
    if (std::exchange(bundle.UnderWay, true)) return;
    Start([this, url]() -> Engine::Routine {
        co_await Engine::Until([this] { return AssetBundleVersion.has_value(); });
        Fetch<Engine::ObjectTemplate>(Address(url), url + " " + std::to_string(*AssetBundleVersion),
                                      ReadModel, [this, url](auto &model) { FinishBundle(url, model); });
    });
}

void VantikAssetManager::FinishBundle(const std::string &url, const Engine::ObjectTemplate &model) {
    if (!model) {
        Logger::Log("Download Bundle Error: " + url);
        Bundle &bundle = mBundles[url];
        bundle.UnderWay = false;
        bundle.Waiting.erase(bundle.Waiting.begin());
        return;
    }
    const auto waiting = std::exchange(mBundles[url], {}).Waiting;
    for (auto &[owner, onAssetBundleLoaded] : waiting)
        if (owner) onAssetBundleLoaded(model);
}

} // namespace Ordova
