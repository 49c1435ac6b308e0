#include "foundation/ui/RemotePictures.h"
#include "engine/core/World.h"
#include "foundation/ContentPlace.h"
#include "foundation/VantikAssetManager.h"
#include "foundation/ui/VantikPanel.h"

namespace Ordova {
inline namespace UI {
using Engine::PicturePtr;

void RemotePictures::OnEnable() {
    for (const Wanted &one : mAlways)
        if (one.Target) Show(*one.Target, one.Address);
}
void RemotePictures::OnDisable() {
    if (!gameObject().FindAbove<VantikPanel>()) ClearAll();
}

// Without a host it lies on the content host.
static PictureAddress Whole(const PictureAddress &address, const Engine::World &world) {
    if (address.Url.empty() || address.Url.find("://") != address.Url.npos) return address;
    const auto *place = world.FindComponent<ContentPlace>();
    const std::string host = place ? place->Host() : "";
    return {host.empty() ? "" : host + address.Url, address.IsProfile};
}

void RemotePictures::Show(Engine::Image &image, const PictureAddress &named, PicturePtr defaultTexture) {
    const PictureAddress address = Whole(named, World());
    std::erase_if(mWanted, [&image](const Wanted &wanted) { return wanted.Target.Get() == &image; });
    if (address.Url.empty()) {
        image.Picture = std::move(defaultTexture);
        return;
    }
    const auto known = mTextures.find(address);
    image.Picture = known == mTextures.end() ? nullptr : known->second ? known->second : defaultTexture;
    mWanted.push_back({image, address, std::move(defaultTexture)});
    Load();
}

void RemotePictures::Load() {
    static const PicturePtr none = std::make_shared<Engine::Picture>(); // stands for what can't be had
    if (!mAssets) mAssets = World().FindComponent<VantikAssetManager>();
    std::vector<PictureAddress> addresses(mKept.begin(), mKept.end());
    for (const Wanted &wanted : mWanted) addresses.push_back(wanted.Address);
    for (size_t i = 0; i < addresses.size() && mUnderWay.size() < MostDownloads && mAssets; ++i) {
        const PictureAddress &address = addresses[i];
        if (mTextures.count(address) || !mUnderWay.insert(address).second) continue;
        const auto arrived = [this, address](const PicturePtr &picture) {
            mUnderWay.erase(address);
            const PicturePtr texture = mTextures[address] = picture == none ? nullptr : picture;
            for (const Wanted &one : mWanted)
                if (one.Address == address && one.Target)
                    one.Target->Picture = texture ? texture : one.Default;
            GiveBack(); // the images may have moved on
            Load();
        };
        const auto ask = address.IsProfile ? &VantikAssetManager::DownloadFacebookProfileTexture
                                           : &VantikAssetManager::DownloadTexture;
        (*mAssets.*ask)(address.Url, *this, none, arrived);
    }
}

void RemotePictures::ShowAlways(Engine::Image &image, const PictureAddress &address) {
    mAlways.push_back({image, address, nullptr});
    Show(image, address);
}
void RemotePictures::Keep(const PictureAddress &address) {
    if (mKept.insert(Whole(address, World())).second) Load();
}
void RemotePictures::Clear(const Engine::SceneObject &within) {
    std::erase_if(mWanted, [&within](const Wanted &wanted) {
        const Engine::SceneObject *object = wanted.Target ? &wanted.Target->Object() : nullptr;
        while (object && object != &within) object = object->Parent();
        if (object) wanted.Target->Picture = nullptr;
        return object || !wanted.Target;
    });
}
void RemotePictures::ClearAll() {
    mKept.clear();
    Clear(gameObject());
    GiveBack();
}
void RemotePictures::GiveBack() {
    std::erase_if(mTextures, [this](const auto &texture) {
        if (mKept.count(texture.first)) return false;
        for (const Wanted &wanted : mWanted)
            if (wanted.Address == texture.first) return false;
        if (mAssets) mAssets->UnloadTexture(texture.first.Url, *this);
        return true;
    });
}

} // namespace UI
} // namespace Ordova
