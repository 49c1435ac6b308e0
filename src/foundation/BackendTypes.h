#pragma once
#include <cstdint>

// Enumerations that the backend's records carry. The numbers are what is sent and stored.
namespace Ordova {

enum class PlayerOnlineState : uint8_t { Offline = 1, Available = 2, Busy = 3 };
enum class GameResultType { Player1Win = 0, Player2Win = 1, Undefined = 3 };
enum class DisconnectType {
    None = 0,
    User = 1,
    Dropped = 2,
    ReconnectExit = 3,
    ReconnectFailed = 4,
    ReconnectChancesFinished = 5
};
enum class PriceType { Chip = 0, Gold = 1, Star = 2 };
enum class Platform : uint8_t {
    NotSpecified = 0,
    WebPlayer = 1,
    Android = 2,
    Standalone = 3,
    IOS = 4,
    WebGL = 5,
    WindowsPhone = 6,
    Switch = 7,
    Ps4 = 8,
    XboxOne = 9,
    GameRoom = 10
};
enum class Publisher : uint8_t { Quistel = 1, Ombrest = 2, Caldery = 4, Vorlane = 8 }; // may be combined
enum class VantikApplication { Ordova = 1, CaromVantik = 2, SnookerVantik = 4 };       // may be combined
enum class LoginProvider {
    Facebook = 0,
    Steam = 1,
    Google = 2,
    Simulated = 4,
    Apple = 5,
    Guest = 6,
    Nintendo = 7,
    Psn = 8,
    XboxLive = 9
};
enum class VideoAdType { // what a watched video is rewarded with
    Lobby = 0,
    Shop = 1,
    ChipPaymentPanel = 2,
    MultiplyMatchRewards = 3,
    RecoverTournamentEntry = 4,
    EnterTournament = 5,
    ContinueChallenge = 6,
    HighLowGame = 7,
    LuckySpin = 8,
    RechargeItem = 9,
    RechargeEnergy = 10
};
enum class VantikRelationType : uint8_t { RequestFriend = 0, Friend = 1 };
enum class RelationRequestType { AddOrAccept = 0, RemoveOrReject = 1 };

} // namespace Ordova

namespace OrdovaService {

enum class ItemClassType {
    CueStick = 1,
    Glove = 2,
    Glass = 3,
    Chalk = 4,
    Watch = 5,
    Booster = 7,
    Ticket = 8,
    Chest = 9
};
enum class ShopItemType { Numerable = 0, Periodic = 1, Bundle = 2, Permanent = 5, Charged = 6 };

} // namespace OrdovaService
