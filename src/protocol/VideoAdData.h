#pragma once
#include "protocol/ItemData.h"
#include "protocol/TransactionData.h"
#include <map>
#include <vector>

// Videos that are rewarded when they were watched.
namespace OrdovaService {

enum class VideoAdLimitType { Numerable = 0, Periodic = 1 };

struct VideoAdData { // the rules of one use
    Ordova::VideoAdType Type = Ordova::VideoAdType::Lobby;
    int DailyLimit = 0;
    int Cooldown = 0; // seconds between two
    float Value = 0;  // MultiplyMatchRewards: by this much; RecoverTournamentEntry: this part of the fee

    static void List(Engine::RecordFields &fields);
};
struct VideoAdsData {
    std::vector<VideoAdData> VideoAds;

    static void List(Engine::RecordFields &fields);
};

struct UserVideoAdsData { // one use, as one player stands with it
    static constexpr std::chrono::minutes LobbyHeadStart{3};

    Ordova::VideoAdType AdType = Ordova::VideoAdType::Lobby;
    OrdovaService::VideoAdLimitType VideoAdLimitType = OrdovaService::VideoAdLimitType::Numerable;
    int CountRemaining = 0;
    DateTime CoolsDownAt;

    // Those of the lobby can be watched a little before they have cooled down. A new day comes for all at
    // once.
    static std::chrono::minutes HeadStart(Ordova::VideoAdType type) {
        return type == Ordova::VideoAdType::Lobby ? LobbyHeadStart : std::chrono::minutes(0);
    }
    DateTime WatchableAt() const {
        return CountRemaining > 0 ? CoolsDownAt - HeadStart(AdType) : CoolsDownAt;
    }

    static void List(Engine::RecordFields &fields);
};

struct VideoAdRequest { // asks for the reward
    Ordova::VideoAdType Type = Ordova::VideoAdType::Lobby;
    std::optional<Guid> ItemId; // to recharge

    static void List(Engine::RecordFields &fields);
};
struct VideoAdResponse : BaseTransactionResponse {
    Ordova::VideoAdType Type = Ordova::VideoAdType::Lobby;
    std::vector<OrdovaService::UserVideoAdsData> UserVideoAdsData;

    static void List(Engine::RecordFields &fields);
};

struct VideoAdRechargeInfoRequest {
    std::vector<Guid> ItemIds; // of items without charges

    static void List(Engine::RecordFields &fields);
};
struct VideoAdRechargeInfoResponse {
    std::map<Guid, int> RechargeAmounts; // charges that a video gives, by item

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
