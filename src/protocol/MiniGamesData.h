#pragma once
#include "protocol/RewardData.h"
#include <cstdint>
#include <vector>

// The lucky spin and the hi-lo game. The backend draws every prize and every ball.
namespace OrdovaService {

enum class LuckySpinPackType {
    Bronze = 0,
    Silver = 1,
    Gold = 2,
    Emerald = 3,
    Diamond = 4,
    Vantik = 5,
    Goose = 6,
    NewPack = 7
};

struct LuckySpinItemData { // a prize on the wheel
    OrdovaService::ItemDetailData ItemDetailData;
    int ViewIndex = 0;
    int SpinIndex = 0; // where the wheel stops for it
    Guid LuckSpinItemId = NoGuid;
    int Weight = 0; // the greater among all, the likelier

    static void List(Engine::RecordFields &fields);
};
struct LuckySpinPackData { // a wheel
    std::vector<LuckySpinItemData> Items;
    int PriceAmount = 0; // of one spin
    Ordova::PriceType PriceType = Ordova::PriceType::Chip;
    LuckySpinPackType PackType = LuckySpinPackType::Bronze;
    std::string Name;
    Guid LuckySpinPackId = NoGuid;

    static void List(Engine::RecordFields &fields);
};
struct LuckySpinData {
    std::vector<LuckySpinPackData> LuckySpinPacks;

    static void List(Engine::RecordFields &fields);
};

struct HighLowPacketStepData { // a prize on the way
    int Index = 0;
    OrdovaService::ItemDetailData ItemDetailData;

    static void List(Engine::RecordFields &fields);
};
struct HighLowPacketData { // a bet
    int Index = 0;
    Ordova::PriceType EntryPriceType = Ordova::PriceType::Chip;
    int EntryPrice = 0;
    Ordova::PriceType RenewPriceType = Ordova::PriceType::Chip;
    int RenewPrice = 0; // of a new ball
    std::vector<HighLowPacketStepData> HighLowPacketSteps;

    static void List(Engine::RecordFields &fields);
};
struct HighLowData {
    std::vector<HighLowPacketData> HighLowPackets;
    int CashOutInterval = 0; // right guesses for each prize

    static void List(Engine::RecordFields &fields);
};

struct MiniGamesData {
    OrdovaService::LuckySpinData LuckySpinData;
    OrdovaService::HighLowData HighLowData;

    static void List(Engine::RecordFields &fields);
};

struct LuckySpinRequest {
    Guid LuckySpinPackId = NoGuid;
    bool isAdsRequest = false; // a video pays for it

    static void List(Engine::RecordFields &fields);
};
struct LuckySpinResponse {
    int64_t FinalGold = 0, FinalChips = 0;
    Guid SpinItemId = NoGuid; // LuckSpinItemId of the prize

    static void List(Engine::RecordFields &fields);
};

enum class HighLowGuessType { Low = 0, High = 1 };
enum class HighLowGameState {
    Start = 0,
    StartAgain = 1,
    Victory = 2,
    Defeat = 3,
    Jackpot = 4,
    CashedOut = 5,
    SpinAgain = 6
};

struct BeginHighLowGameRequest {
    int PacketIndex = 0;
    bool IsAdsRequest = false;

    static void List(Engine::RecordFields &fields);
};
struct PlayHighLowGameRequest { // how the next ball will be
    HighLowGuessType Guess = HighLowGuessType::Low;

    static void List(Engine::RecordFields &fields);
};
struct RenewHighLowGameRequest {
    int PacketIndex = 0;

    static void List(Engine::RecordFields &fields);
};
struct HighLowGameResponse {                   // answers each of them
    int BallId = 0;                            // from 1
    std::optional<int> LastCompletedStepIndex; // of the last right guess; none before the first
    int64_t FinalChips = 0, FinalGold = 0;
    HighLowGameState GameState = HighLowGameState::Start;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
