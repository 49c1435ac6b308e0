#include "backend/PictureUrls.h"
#include "backend/HelperManager.h"
#include "engine/net/WebAddress.h"
#include "foundation/Extensions.h"

namespace Ordova::HelperManager {

static std::string In(const char *folder, const std::string &name) {
    return std::string("images/") + folder + "/" + Engine::WebAddress::Escape(name) + ".png";
}

std::string GetImageUrl(const std::string &imageName) {
    return In("shop/main", imageName);
}
std::string GetRewardUrl(const OrdovaService::ItemDetailData &data) {
    const std::string name = GetItemDetailImageName(data);
    return data.TrophyItemData ? GetTrophyUrl(name) : GetImageUrl(name);
}
std::string GetTrophyUrl(const std::string &trophyName) {
    return In("trophies", trophyName);
}
std::string GetFlagUrl(const std::string &country) {
    return In("flags/square", country);
}
std::string GetMissionUrl(const std::string &imageName) {
    return In("missionimages/carommissionimages", imageName);
}
std::string GetOfferUrl(const std::string &imageName) {
    return In("offers", imageName);
}
std::string GetCueModelUrl(const std::string &imageName) {
    const std::string file = OtherExtensions::ToLower(imageName);
    return "assetbundles/android/cuesticks/" + Engine::WebAddress::Escape(file);
}

} // namespace Ordova::HelperManager
