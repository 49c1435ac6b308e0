#include "foundation/ui/RemotePictures.h"
#include "engine/core/World.h"
#include "foundation/VantikAssetManager.h"
#include "foundation/ui/VantikPanel.h"

namespace Ordova {
inline namespace UI {
using Engine::PicturePtr;

void RemotePictures::OnDisable() {
    if (!gameObject().FindAbove<VantikPanel>()) ClearAll();
}

void RemotePictures::Show(Engine::Image &image, const std::string &url, PicturePtr defaultTexture) {
    const auto known = mTextures.find(url);
    image.Picture = known == mTextures.end() ? nullptr : known->second;
    std::erase_if(mWanted, [&image](const Wanted &wanted) { return wanted.Target.Get() == &image; });
    mWanted.push_back({image, url, std::move(defaultTexture)});
    Load();
}

// The manager calls nobody without a picture, so that what can't be had becomes an empty one.
void RemotePictures::Load() {
    static const PicturePtr none = std::make_shared<Engine::Picture>();
    if (!mAssets) mAssets = World().FindComponent<VantikAssetManager>();
    for (size_t i = 0; i < mWanted.size() && mUnderWay.size() < MostDownloads && mAssets; ++i) {
        const Wanted wanted = mWanted[i];
        if (mTextures.count(wanted.Url) || !mUnderWay.insert(wanted.Url).second) continue;
        const auto arrived = [this, url = wanted.Url](const PicturePtr &picture) {
            mUnderWay.erase(url);
            const PicturePtr &texture = mTextures[url] = picture == none ? nullptr : picture;
            for (const Wanted &one : mWanted)
                if (one.Url == url && one.Target) one.Target->Picture = texture;
            GiveBack(); // the images may have moved on
            Load();
        };
        mAssets->DownloadTexture(wanted.Url, *this, wanted.Default ? wanted.Default : none, arrived);
    }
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
    Clear(gameObject());
    GiveBack();
}
void RemotePictures::GiveBack() {
    std::erase_if(mTextures, [this](const auto &texture) {
        for (const Wanted &wanted : mWanted)
            if (wanted.Url == texture.first) return false;
        if (mAssets) mAssets->UnloadTexture(texture.first, *this);
        return true;
    });
}

} // namespace UI
} // namespace Ordova
