/*
 * Takes the query of a link apart and files its values under the fields of DeepLinkData.
 * ParseQueryString cuts the text after the first question mark into pieces at "&", each piece at
 * "=", and finds the field for a key in a table of member pointers. Values are stored as they
 * stand in the link, without percent-decoding.
 */
#include "startup/login/DeepLinkData.h"
#include <algorithm>
#include <iterator>
#include <map>
#include <string_view>

namespace OrdovaService {

// Gives one part more than there are marks, so empty text gives one empty part. The mark must not
// be empty, or the loop would never advance.
static std::vector<std::string> Split(std::string_view text, std::string_view mark) {
    std::vector<std::string> parts;
    for (size_t end; (end = text.find(mark)) != text.npos; text.remove_prefix(end + mark.size()))
        parts.emplace_back(text.substr(0, end));
    parts.emplace_back(text);
    return parts;
}

DeepLinkData DeepLinkData::ParseQueryString(const std::string &url) {
    using D = DeepLinkData;
    static const std::map<std::string, std::string D::*> fields = {{"challenge_id", &D::ChallengeId},
                                                                   {"ref", &D::Ref},
                                                                   {"app_request_type", &D::AppRequestType},
                                                                   {"notif_t", &D::NotificationType},
                                                                   {"fb_source", &D::FBSource},
                                                                   {"lobbyRedirect", &D::LobbyRedirect},
                                                                   {"rewardId", &D::RewardId},
                                                                   {"utm_source", &D::UtmSource},
                                                                   {"utm_medium", &D::UtmMedium},
                                                                   {"utm_content", &D::UtmContent},
                                                                   {"utm_campaign", &D::UtmCampaign},
                                                                   {"opponent_elo", &D::OpponentElo}};
    DeepLinkData data;
    data.DeepLink = url;
    const size_t query = url.find('?');
    if (query == url.npos) return data;
    for (std::string piece : Split(std::string_view(url).substr(query), "&")) {
        // The first piece still begins with the question mark of the query; others inside a piece
        // go as well.
        std::erase(piece, '?');
        const auto pair = Split(piece, "=");
        // "ref=" has two parts and sets an empty value, while "ref" and "ref=a=b" have one and
        // three and are skipped.
        if (pair.size() != 2) continue;
        if (const auto field = fields.find(pair[0]); field != fields.end()) data.*field->second = pair[1];
        // The ids are parted by an encoded comma: "1%2C2" adds "1" and "2". A repeated key adds to
        // the list.
        if (pair[0] == "request_ids")
            std::ranges::copy(Split(pair[1], "%2C"), std::back_inserter(data.RequestIds));
    }
    return data;
}

} // namespace OrdovaService
