#pragma once
#include <string>
#include <vector>

namespace OrdovaService {

// What a link of a social network that opened the game says.
struct DeepLinkData {
    std::string DeepLink; // the whole link
    std::string ChallengeId, Ref, AppRequestType, NotificationType, FBSource, LobbyRedirect, RewardId;
    std::string UtmSource, UtmMedium, UtmContent, UtmCampaign; // the advertisement that led here
    std::vector<std::string> RequestIds;
    std::string OpponentElo;

    // What isn't "key=value" is left out, and so are unknown keys. The last value of a key counts.
    static DeepLinkData ParseQueryString(const std::string &url);
};

} // namespace OrdovaService
