#pragma once
#include <string>

namespace OrdovaService {
struct ItemDetailData;
}

// Where pictures lie on the content host: for RemotePictures, which knows the host.
namespace Ordova::HelperManager {

std::string GetImageUrl(const std::string &imageName); // of a thing, or of money
std::string GetRewardUrl(const OrdovaService::ItemDetailData &data);
std::string GetTrophyUrl(const std::string &trophyName);
std::string GetFlagUrl(const std::string &country); // "South Korea"
std::string GetMissionUrl(const std::string &imageName);
std::string GetOfferUrl(const std::string &imageName);
std::string GetCueModelUrl(const std::string &imageName); // for VantikAssetManager, after the host

} // namespace Ordova::HelperManager
