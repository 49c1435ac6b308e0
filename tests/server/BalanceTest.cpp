#include "backend/contracts/ChargeData.h"
#include "backend/contracts/MatchRequest.h"
#include "backend/contracts/MatchResultRequest.h"
#include "backend/contracts/ShopData.h"
#include "realtime/wire/SessionRecords.h"
#include "server/Matches.h"
#include "support/TestPlayer.h"
#include <algorithm>
#include <random>

using namespace OrdovaServer;
using namespace OrdovaService;
using Ordova::GameType;
using std::chrono::hours;
using std::chrono::minutes;
using std::chrono::seconds;

namespace {

// Somebody who wins every second match and spends his evenings on the first arena.
struct EvenPlayer {
    static constexpr int ShotsOfAMatch = 12;

    TestServerWorld &World;
    std::mt19937 &Luck;
    TestPlayer Player{World};
    const int Arena = std::ranges::find(World.Catalogue.Tiers, GameType::EightBall, &TournamentTierData::GameType)
                          ->TierIndex;

    bool Play() { // false: he has no energy or no chips left
        if (!Player.Data().EnergyCount) return false;
        const auto progress = Player.Data().UserTournamentProgressList;
        const bool isEntered = !progress.empty() && progress[0].CurrentRoundIndex;
        if (!isEntered && !Player.Ask(Calls::EnterTier, {GameType::EightBall, Arena}).Succeeded()) return false;
        MatchRequest search;
        search.MatchFlag = MatchRequest::PackFlags(GameType::EightBall, Ordova::Bet::Ranked);
        while (Player.Ask(Calls::RegisterMatch, search).Status == ResponseCode::MatchNotFound)
            World.Time += seconds(2);
        MatchResultRequest result;
        result.P1PlayerId = Player.UserId;
        result.Result = Luck() % 2 ? Ordova::GameResultType::Player1Win : Ordova::GameResultType::Player2Win;
        result.MatchType = Ordova::MatchType::VersusAI;
        result.Bet = Ordova::Bet::Ranked;
        result.GameStartTime = World.Time;
        World.Time += minutes(8);
        result.GameEndTime = World.Time;
        result.NormalFinished = true;
        EXPECT_TRUE(Player.Ask(Calls::ReportResult, result).Succeeded());
        ChargeAmountRequest charges{{}, {}, Player.UserId, ""};
        for (const UserItemData &item : Player.Data().UserItems)
            if (item.Equipped && item.ItemData.ItemType.ShopItemType == ShopItemType::Charged)
                charges.P1SpentItemCharges[item.ItemData.ItemId] = ShotsOfAMatch;
        Player.Ask(Calls::SetChargeAmount, charges);
        return true;
    }
    int64_t PlayAnEvening() { // what it brought
        const int64_t before = Player.Data().Chips;
        for (const DateTime end = World.Time + hours(3); World.Time < end;)
            if (!Play()) World.Time += minutes(10);
        return Player.Data().Chips - before;
    }
};

} // namespace

// Every figure that this needs is in content/server.
TEST(Balance, AnEveningEarnsTheFirstCueAndTheNextOnesKeepIt) {
    constexpr int players = 40;
    TestServerWorld world;
    std::mt19937 luck(7);
    std::vector<const Ware *> cues;
    for (const Ware &ware : world.Catalogue.Wares)
        if (ware.Item.ItemClass == ItemClassType::CueStick && ware.ChipPrice) cues.push_back(&ware);
    const Ware &cue = **std::ranges::min_element(cues, {}, &Ware::ChipPrice);

    int canBuy = 0;
    int64_t gained = 0;
    for (int i = 0; i < players; ++i) {
        EvenPlayer player{world, luck};
        player.PlayAnEvening();
        canBuy += player.Player.Data().Chips >= cue.ChipPrice;
        player.Player.Change([&](Account &account) {
            account.User.Chips = std::max<int64_t>(account.User.Chips, cue.ChipPrice + 200);
        });
        ASSERT_TRUE(player.Player.Ask(Calls::BuyItem, {cue.Item.ItemId, {}, Ordova::PriceType::Chip}).Succeeded());
        player.Player.Ask(Calls::EquipItem, {cue.Item, true});
        player.Player.Ask(Calls::SetAutoRecharge, {{{cue.Item.ItemId, Ordova::PriceType::Chip}}});
        world.Time += hours(21);
        gained += player.PlayAnEvening();
        world.Time += hours(21);
    }
    EXPECT_GT(canBuy, players / 2);
    EXPECT_GT(gained / players, 100) << "chips an evening, fees and recharging paid";
    RecordProperty("ChipsAnEvening", int(gained / players));
    RecordProperty("CanBuy", canBuy);
}
