/*
 * Plays whole evenings of matches against the server's rules to see whether the prices and prizes
 * of the catalogue let a player get on. Regular is one such player: Play enters the arena, finds a
 * match, reports it and pays for the shots, and moves the world's clock on as it goes. After each
 * step he fetches his record into Now, from which the next decision is taken. The two tests send
 * many of them through one world, one after another, and hold the sums against limits.
 */
#include "protocol/ChargeData.h"
#include "protocol/MatchRequest.h"
#include "protocol/MatchResultRequest.h"
#include "protocol/ShopData.h"
#include "protocol/live/SessionRecords.h"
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

// Somebody who spends his evenings on the first arena.
struct Regular {
    // Reported after a match for each equipped item that uses up charges.
    static constexpr int ShotsOfAMatch = 12;

    TestServerWorld &World;
    std::mt19937 &Luck;
    unsigned WinsOf100 = 50;
    // Members are built in the order they are declared: Player needs World, Arena reads its
    // catalogue and Now asks Player. Another order would use something not yet built.
    TestPlayer Player{World};
    const TournamentTierData &Arena =
        *std::ranges::find(World.Catalogue.Tiers, GameType::EightBall, &TournamentTierData::GameType);
    UserData Now = Player.Data();

    // Only the first entry of the list counts, and the list may be empty, so that is asked first.
    bool IsInside() const {
        const auto &progress = Now.UserTournamentProgressList;
        return !progress.empty() && progress[0].CurrentRoundIndex;
    }
    // Who is inside has paid already and may play on with no chips at all.
    bool CanPay() const { return IsInside() || Now.Chips >= Arena.EntryChipFee; }
    void Wait(DateTime::duration time) {
        World.Time += time;
        Now = Player.Data();
    }
    bool Play() { // false: he has no energy or no chips left
        if (!Now.EnergyCount || !CanPay()) return false;
        // Entering costs the fee, so it is asked for only when he isn't inside.
        if (!IsInside()) Player.Ask(Calls::EnterTier, {Arena.GameType, Arena.TierIndex});
        MatchRequest search;
        search.MatchFlag = MatchRequest::PackFlags(GameType::EightBall, Ordova::Bet::Ranked);
        // Each search in vain lets two seconds pass. Any other answer ends the loop, even a
        // failure, which then shows when the result is reported.
        while (Player.Ask(Calls::RegisterMatch, search).Status == ResponseCode::MatchNotFound)
            World.Time += seconds(2);
        MatchResultRequest result;
        result.P1PlayerId = Player.UserId;
        // The remainder runs from 0 to 99, so with 35 the values 0 to 34 win. No library
        // distribution is used, as those may differ between platforms for the same seed.
        result.Result = Luck() % 100 < WinsOf100 ? Ordova::GameResultType::Player1Win
                                                 : Ordova::GameResultType::Player2Win;
        result.MatchType = Ordova::MatchType::VersusAI;
        result.Bet = Ordova::Bet::Ranked;
        result.GameStartTime = World.Time;
        // The clock moves between the two times, so the match ends at the server's present moment
        // and not in its future.
        World.Time += minutes(8);
        result.GameEndTime = World.Time;
        result.NormalFinished = true;
        EXPECT_TRUE(Player.Ask(Calls::ReportResult, result).Succeeded());
        ChargeAmountRequest charges{{}, {}, Player.UserId, ""};
        // Now is still the record from before the match, so the shots go to what he had equipped
        // when it began.
        for (const UserItemData &item : Now.UserItems)
            if (item.Equipped && item.ItemData.ItemType.ShopItemType == ShopItemType::Charged)
                charges.P1SpentItemCharges[item.ItemData.ItemId] = ShotsOfAMatch;
        if (!charges.P1SpentItemCharges.empty()) Player.Ask(Calls::SetChargeAmount, charges);
        Now = Player.Data();
        return true;
    }
    int64_t PlayAnEvening() { // what it brought
        const int64_t before = Now.Chips;
        // The end is fixed at the start, and a match begun before it is played out. At 8 minutes
        // each, 23 at most fit into 180. When he can't play, Wait moves the clock and refreshes
        // Now, so regained energy is seen and the loop comes to its end.
        for (const DateTime end = World.Time + hours(3); World.Time < end;)
            if (!Play()) Wait(minutes(10));
        return Now.Chips - before;
    }
    void Buy(const Ware &cue) {
        // A failed ASSERT leaves only this method; the test that called it goes on.
        ASSERT_TRUE(Player.Ask(Calls::BuyItem, {cue.Item.ItemId, {}, Ordova::PriceType::Chip}).Succeeded());
        // Play counts shots for equipped items alone, so without this step the cue would cost
        // nothing to keep.
        Player.Ask(Calls::EquipItem, {cue.Item, true});
        Player.Ask(Calls::SetAutoRecharge, {{{cue.Item.ItemId, Ordova::PriceType::Chip}}});
        Now = Player.Data();
    }
};

// Wares without a chip price are passed over, and of two equal prices the first stays. At least
// one cue must have a chip price. The reference points into the catalogue, which has to outlive
// it.
const Ware &CheapestCue(const Catalogue &catalogue) {
    const Ware *cheapest = nullptr;
    for (const Ware &ware : catalogue.Wares)
        if (ware.Item.ItemClass == ItemClassType::CueStick && ware.ChipPrice &&
            (!cheapest || ware.ChipPrice < cheapest->ChipPrice))
            cheapest = &ware;
    return *cheapest;
}

} // namespace

// Every figure that these need is in content/server.
TEST(Balance, AnEveningEarnsTheFirstCueAndTheNextOnesKeepIt) {
    constexpr int players = 40;
    TestServerWorld world;
    std::mt19937 luck(7);
    const Ware &cue = CheapestCue(world.Catalogue);

    int canBuy = 0;
    int64_t gained = 0;
    for (int i = 0; i < players; ++i) {
        Regular player{world, luck};
        player.PlayAnEvening();
        canBuy += player.Now.Chips >= cue.ChipPrice;
        player.Player.Change([&](Account &account) {
            // Lifts the poor to the price plus 200 and leaves the others as they are, so that
            // everyone can buy. It comes after canBuy was counted, which must see only what was
            // earned.
            account.User.Chips = std::max<int64_t>(account.User.Chips, cue.ChipPrice + 200);
        });
        player.Buy(cue);
        // Three hours of play and 21 of rest make a day, so the next evening begins at about the
        // same hour.
        player.Wait(hours(21));
        gained += player.PlayAnEvening();
        world.Time += hours(21);
    }
    EXPECT_GT(canBuy, players / 2);
    // The division drops the rest, so the 40 players need at least 4040 chips together to give
    // 101.
    EXPECT_GT(gained / players, 100) << "chips an evening, fees and recharging paid";
    RecordProperty("ChipsAnEvening", int(gained / players));
    RecordProperty("CanBuy", canBuy);
}

// He wins 35 of 100 matches, and buys a cue as soon as he can. No video, mission or gift helps him.
TEST(Balance, WhoLosesALotInTheBeginningCanGoOn) {
    constexpr int players = 50, matches = 12, matchesOfAnEvening = 6, saved = 200;
    TestServerWorld world;
    std::mt19937 luck(7);
    const Ware &cue = CheapestCue(world.Catalogue);
    int broke = 0, brokeSoon = 0; // within ten matches
    for (int i = 0; i < players; ++i) {
        Regular player{world, luck, 35};
        bool hasCue = false;
        for (int played = 0; played < matches; ++played) {
            if (played == matchesOfAnEvening) player.Wait(hours(21));
            // Asked before Play, which also says false when only energy is missing. The loop below
            // waits for energy, and without this check it would wait for chips as well.
            if (!player.CanPay()) {
                ++broke;
                brokeSoon += played < 10;
                break;
            }
            while (!player.Play()) player.Wait(minutes(10));
            // He buys once, and only if 200 chips remain after the price, so the cue itself
            // doesn't leave him unable to pay the next fee.
            if (hasCue || player.Now.Chips < cue.ChipPrice + saved) continue;
            player.Buy(cue);
            hasCue = true;
        }
    }
    // Of 50 players one may be out of chips before his tenth match, and four before his twelfth.
    EXPECT_LE(brokeSoon, 1);
    EXPECT_LE(broke, 4);
}
