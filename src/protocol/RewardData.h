#pragma once
#include "protocol/ItemData.h"
#include "protocol/TrophyType.h"

namespace OrdovaService {

struct TrophyItemData {
    std::string Name{};                      // its picture is images/trophies/<Name>.png on the content host
    std::string Description{};               // text key
    std::optional<DateTime> LastGivenDate{}; // none: never earned
    int EarnedCount = 0;
    std::string EarnDescription{}; // text key: how it is earned
    OrdovaService::TrophyType TrophyType = OrdovaService::TrophyType::OneHundredMatchMedal;

    static void List(Engine::RecordFields &fields);
};

// One line of a reward. What is 0 or absent isn't given.
struct ItemDetailData {
    std::optional<OrdovaService::ItemData> ItemData{};
    std::optional<OrdovaService::TrophyItemData> TrophyItemData{};
    int ChipAmount = 0, GoldAmount = 0, StarAmount = 0, XPAmount = 0;

    static void List(Engine::RecordFields &fields);
};

struct LevelUpData { // pushed
    int OldLevel = 0, NewLevel = 0;
    int StarsGained = 0, FinalStarAmount = 0;

    static void List(Engine::RecordFields &fields);
};

struct RankUpData { // of the season; pushed
    int OldRank = 0, NewRank = 0;

    static void List(Engine::RecordFields &fields);
};

struct WonRoundData { // of an arena; made on the device
    int TierIndex = 0, RoundIndex = 0;

    static void List(Engine::RecordFields &fields);
};

} // namespace OrdovaService
