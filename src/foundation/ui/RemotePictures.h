#pragma once
#include "engine/ui/Image.h"
#include "foundation/VantikBehaviour.h"
#include <map>
#include <set>

namespace Ordova {
class VantikAssetManager;
}
namespace Ordova {
inline namespace UI {

// Fetches pictures for the images of a screen, or of a list, on whose object it sits. However late a picture
// comes, an image only ever shows the one that it was last asked to show; until then it shows nothing.
//
// All are given back when the screen closes. Those of a screen that is only covered, or of another tab, are
// there at once when it is seen again.
class RemotePictures : public VantikBehaviour {
public:
    void Show(Engine::Image &image, const std::string &url, Engine::PicturePtr defaultTexture = nullptr);
    void Clear(const Engine::SceneObject &within); // its images, and those below it, show nothing any more
    void ClearAll();                               // a VantikPanel above calls this when it closes
    void GiveBack(); // what no image shows. After Clear, once new ones have been asked for

    void OnDisable() override; // in a match, where panels aren't covered: closed

private:
    static constexpr size_t MostDownloads = 6; // at once: what only flies by in a list needs none

    struct Wanted { // what an image shows, or waits for
        Engine::Ref<Engine::Image> Target;
        std::string Url;
        Engine::PicturePtr Default;
    };
    void Load();

    Engine::Ref<VantikAssetManager> mAssets;
    std::vector<Wanted> mWanted;
    std::map<std::string, Engine::PicturePtr> mTextures; // by address
    std::set<std::string> mUnderWay;
};

} // namespace UI
} // namespace Ordova
